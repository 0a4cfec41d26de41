import { Component, ElementRef, inject, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { PageStack } from '@services/foundation/navigation';
import { thisPage } from '@services/foundation/this-page';
import { ChainProvider } from '@services/shop/chain';
import { SlidesDirective } from '@ui-kit/directives/slides.directive';
import { TranslatePipe } from '@ui-kit/pipes/translate.pipe';
import { InicioSesionPage } from '../inicio-sesion/inicio-sesion.page';
import { PreRegistroPage } from '../pre-registro/pre-registro.page';
import { LogInEvents } from './log-in-events';

/**
 * Lets the user sign in, or register first. When this modal has closed, `logged` of `GlobalVarsProvider` tells whether
 * the user is signed in.
 */
@Component({
  selector: 'page-tabs-inicio-registro',
  imports: [InicioSesionPage, PreRegistroPage, SlidesDirective, TranslatePipe],
  templateUrl: './tabs-inicio-registro.page.html',
  styleUrl: './tabs-inicio-registro.page.css',
})
export class TabsInicioRegistroPage {
  private readonly events = inject(LogInEvents);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly host = inject<ElementRef<Element>>(ElementRef).nativeElement;
  private readonly page = thisPage();
  private readonly stack = inject(PageStack);
  private readonly tabs = viewChild.required(SlidesDirective);

  protected readonly chain = inject(ChainProvider).current;
  protected readonly titles = ['registrarme', 'entrar-a-mi-cuenta'];
  /** False while another page covers this one. Events are ignored then. */
  private inView = false;

  constructor() {
    // Ignore the phone's back button, so that the user doesn't lose what they have typed.
    this.page.onBack(() => undefined);
    const { page, tab } = this.events;
    page.pipe(takeUntilDestroyed()).subscribe(([name, params]) => {
      if (this.inView) void this.stack.push(name, params as never);
    });
    tab.pipe(takeUntilDestroyed()).subscribe((index) => {
      this.tabs().show(index);
      // The pressed button can't keep the focus, because the other tab covers it.
      this.host.querySelectorAll<HTMLElement>('[role=tab]')[index]?.focus({ preventScroll: true });
    });
  }

  async ionViewDidEnter(): Promise<void> {
    this.inView = true;
    this.globalVars.viewCtrlPop = await this.page.view();
  }
  ionViewWillLeave(): void {
    this.inView = false;
  }

  protected closeModal(): Promise<void> {
    return this.page.close();
  }
}
