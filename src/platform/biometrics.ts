import { Injectable } from '@angular/core';
import { phone } from './phone';
import { askPerson } from './phone-sheet';

/** The fingerprint or face recognition of the phone. */
@Injectable({ providedIn: 'root' })
export class Biometrics {
  /** Fails when the phone has none, or when the user hasn't set it up. */
  async isAvailable(): Promise<'face' | 'finger' | 'biometric'> {
    const kind = phone.biometrics();
    if (!kind) throw new Error('No biometrics');
    return kind;
  }
  /** Resolves when the phone recognises the user, and fails when it doesn't. */
  async show(prompt: { clientId: string; clientSecret: string }): Promise<void> {
    phone.note('biometrics', 'show', prompt.clientId);
    const title = phone.biometrics() === 'face' ? 'Mira la pantalla' : 'Toca el sensor';
    if (!(await askPerson(title, { Reconocido: true, 'No reconocido': false }))) throw new Error('Not recognised');
  }
}
