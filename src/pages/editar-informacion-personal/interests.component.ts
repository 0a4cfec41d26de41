import { Component, inject, type OnInit, signal } from '@angular/core';
import { ApiResourcesProvider } from '@services/api/resources';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { Latest } from '@services/foundation/latest';
import { Servers } from '@services/shop/servers';
import { IconComponent } from '@ui-kit/components/icon/icon.component';
import { LoadStateComponent } from '@ui-kit/components/load-state/load-state.component';
import { TranslatePipe } from '@ui-kit/pipes/translate.pipe';
import { firstValueFrom } from 'rxjs';

interface Interest {
  id: number | string;
  nombre: string;
  chosen: boolean;
}

/** The user's interests. Each tap is saved immediately. */
@Component({
  selector: 'person-interests',
  imports: [IconComponent, LoadStateComponent, TranslatePipe],
  template: `<h2>{{ 'gustos-e-intereses' | translate }}</h2>
    @if (state() !== 'shown') {
      <load-state [state]="state()" small (retry)="load()">
        <div class="chips" aria-hidden="true">
          @for (width of [96, 128, 112, 88]; track width) {
            <i class="bone" [style.width.px]="width"></i>
          }
        </div>
      </load-state>
    }
    <div class="chips">
      @for (interest of intereses(); track interest.id) {
        <button
          type="button"
          [class.interes-disabled]="!interest.chosen"
          [attr.aria-pressed]="interest.chosen"
          (click)="clickInteres(interest)"
        >
          @if (interest.chosen) {
            <app-icon name="check" small />
          }
          {{ interest.nombre }}
        </button>
      }
    </div>`,
  styleUrl: './interests.component.css',
})
export class InterestsComponent implements OnInit {
  private readonly api = inject(ApiResourcesProvider);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly servers = inject(Servers);

  protected readonly state = signal<'loading' | 'shown' | 'failed'>('loading');
  private readonly latest = new Latest();
  /** The chosen ones come first. */
  protected readonly intereses = signal<Interest[]>([]);

  ngOnInit(): void {
    void this.load();
  }

  async load(): Promise<void> {
    if (!this.intereses().length) this.state.set('loading');
    const counts = this.latest.ask();
    try {
      const interests = await this.read();
      if (!counts()) return;
      this.intereses.set(interests);
      this.state.set('shown');
    } catch {
      if (counts()) this.state.set(this.intereses().length ? 'shown' : 'failed');
    }
  }

  private async read(): Promise<Interest[]> {
    const [{ data }, own] = await Promise.all([
      firstValueFrom(this.api.getIntereses()),
      firstValueFrom(this.api.getInteresByUserId(this.userId)).catch(() => null),
    ]);
    const chosen = new Set(own?.data?.intereses?.map(({ interes_id }) => String(interes_id)));
    return (data?.intereses ?? [])
      .filter(({ nombre }) => nombre)
      .map(({ id, nombre }) => ({ id, nombre: String(nombre), chosen: chosen.has(String(id)) }))
      .sort((one, other) => Number(other.chosen) - Number(one.chosen));
  }

  /** If the request fails, the interest stays as it was. */
  protected async clickInteres({ id, chosen }: Interest): Promise<void> {
    const change = { user_id: this.userId, interes_id: id };
    await this.servers.ask(
      async () => {
        await firstValueFrom(this.api.editarInteres(change, chosen ? 'eliminar' : 'agregar'));
        await this.load();
      },
      { explain: () => undefined },
    );
  }

  private get userId(): string {
    return this.globalVars.person?.userId ?? '';
  }
}
