import { signal } from '@angular/core';
import { Subject } from 'rxjs';

export type PermissionName = 'location' | 'camera' | 'notifications';
export type PermissionStatus =
  'NOT_REQUESTED' | 'DENIED' | 'DENIED_ONCE' | 'DENIED_ALWAYS' | 'RESTRICTED' | 'GRANTED' | 'GRANTED_WHEN_IN_USE';

export interface PhoneCall {
  facility: string;
  operation: string;
  args: unknown[];
}

/**
 * The phone that the browser plays. Every facility beside this file reads its
 * state here and notes here what the app asked of it.
 */
class PretendPhone {
  readonly os: 'ios' | 'android' =
    new URLSearchParams(globalThis.location?.search).get('platform') === 'ios' ? 'ios' : 'android';
  readonly osVersion = this.os === 'ios' ? '17.2' : '14';
  readonly appVersion = '4.2.0';
  /** Without one: `?camera=no` in the address. */
  readonly hasCamera = new URLSearchParams(globalThis.location?.search).get('camera') !== 'no';
  /** Whether a browser view can stand over the app, other than the app's own: `?browser=no` in the address. */
  readonly hasBrowserView = new URLSearchParams(globalThis.location?.search).get('browser') !== 'no';
  readonly playerId = '5f1d7a30-3b0e-4a52-9a63-0d9c1f6b2e11';

  readonly online = signal(globalThis.navigator?.onLine ?? true);
  readonly permissions = signal<Record<PermissionName, PermissionStatus>>({
    location: 'NOT_REQUESTED',
    camera: 'NOT_REQUESTED',
    notifications: 'NOT_REQUESTED',
  });
  /** What the phone knows its owner by. A new one knows nothing yet. */
  readonly biometrics = signal<'face' | 'finger' | null>(null);
  readonly position = signal<{ lat: number; lng: number } | null>(null);

  /** What the person will choose in the phone's next sheets. */
  readonly choices: string[] = [];
  /** How the bank's software answers when it gets a card, and how long it takes. */
  cardGateway: { answer: 'success' | 'failure' | 'silence'; afterMs: number } = { answer: 'success', afterMs: 400 };

  readonly pause = new Subject<void>();
  readonly resume = new Subject<void>();
  readonly pushes = new Subject<{ data: Record<string, unknown>; opened: boolean }>();
  readonly links = new Subject<string>();
  readonly scans = new Subject<string>();

  /** Chooses in the phone's sheet that is open, else in the next one. */
  choose(words: string): void {
    if (!this.closeSheet(words)) this.choices.push(words);
  }
  /** Closes the phone's own sheet, if one is open. */
  closeSheet(words?: string): boolean {
    const sheet = document.querySelector<HTMLDialogElement>('.phone-sheet');
    sheet?.close(words);
    return !!sheet;
  }

  private readonly notes: PhoneCall[] = [];

  /** Notes a call of the app on a facility; the oldest go when the list grows long. */
  note(facility: string, operation: string, ...args: unknown[]): void {
    this.notes.push({ facility, operation, args });
    if (this.notes.length > 2000) this.notes.shift();
  }

  calls(): PhoneCall[] {
    return [...this.notes];
  }
}

export const phone = new PretendPhone();
