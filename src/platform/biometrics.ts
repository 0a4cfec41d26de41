import { Injectable } from '@angular/core';
import { phone } from './phone';
import { askPerson } from './phone-sheet';

/** The phone's reader of fingers or faces. */
@Injectable({ providedIn: 'root' })
export class Biometrics {
  /** Fails where there is none, or none that the person has set up. */
  async isAvailable(): Promise<'face' | 'finger' | 'biometric'> {
    const kind = phone.biometrics();
    if (!kind) throw new Error('No biometrics');
    return kind;
  }
  /** Fulfilled when the reader knows the person. */
  async show(prompt: { clientId: string; clientSecret: string }): Promise<void> {
    phone.note('biometrics', 'show', prompt.clientId);
    const title = phone.biometrics() === 'face' ? 'Mira la pantalla' : 'Toca el sensor';
    if (!(await askPerson(title, { Reconocido: true, 'No reconocido': false }))) throw new Error('Not recognised');
  }
}
