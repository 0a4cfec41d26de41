import { Injectable } from '@angular/core';

/** The loading indicator, which is not built yet. */
@Injectable({ providedIn: 'root' })
export class LoaderProvider {
  setContent(_text: string): void {}
}
