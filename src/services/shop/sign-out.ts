import { inject, Injectable } from '@angular/core';
import type { PageStack } from '@services/foundation/navigation';
import { HelperProvider } from './helper';
import { Servers } from './servers';

/** Leaves the app to a guest. */
@Injectable({ providedIn: 'root' })
export class SignOut {
  private readonly helper = inject(HelperProvider);
  private readonly servers = inject(Servers);

  /** Whatever the servers say, nobody is signed in any more; the stack returns to its first page. */
  async leave(stack: PageStack): Promise<void> {
    await this.servers.ask(
      () => this.helper.cerrarSesion(),
      undefined,
      (failure) => this.helper.simpleAlert('Tu sesión está cerrada', this.helper.getErrorMsg(failure)),
    );
    await stack.popToRoot();
  }
}
