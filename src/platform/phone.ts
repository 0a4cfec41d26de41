import { signal } from '@angular/core';
import { Subject } from 'rxjs';
import { appVersion } from './app-version';

export type PermissionName = 'location' | 'camera' | 'notifications';
export type PermissionStatus =
  'NOT_REQUESTED' | 'DENIED' | 'DENIED_ONCE' | 'DENIED_ALWAYS' | 'RESTRICTED' | 'GRANTED' | 'GRANTED_WHEN_IN_USE';

export interface PhoneCall {
  facility: string;
  operation: string;
  args: unknown[];
}

/**
 * The pretend phone behind the app in a browser. The other files in this folder read its state, and log here what the
 * app asks of it.
 */
class PretendPhone {
  readonly os: 'ios' | 'android' =
    new URLSearchParams(globalThis.location?.search).get('platform') === 'ios' ? 'ios' : 'android';
  readonly osVersion = this.os === 'ios' ? '17.2' : '14';
  readonly appVersion = appVersion;
  /** `?camera=no` in the address turns it off. */
  readonly hasCamera = new URLSearchParams(globalThis.location?.search).get('camera') !== 'no';
  /** Whether the system has a browser view; `?browser=no` in the address turns it off. */
  readonly hasBrowserView = new URLSearchParams(globalThis.location?.search).get('browser') !== 'no';
  readonly playerId = '5f1d7a30-3b0e-4a52-9a63-0d9c1f6b2e11';

  readonly online = signal(globalThis.navigator?.onLine ?? true);
  readonly permissions = signal<Record<PermissionName, PermissionStatus>>({
    location: 'NOT_REQUESTED',
    camera: 'NOT_REQUESTED',
    notifications: 'NOT_REQUESTED',
  });
  /** How the phone recognises its owner; null until that is set up. */
  readonly biometrics = signal<'face' | 'finger' | null>(null);
  readonly position = signal<{ lat: number; lng: number } | null>(null);

  /** The answers for the next sheets, set by `device.choose` before they open. */
  readonly choices: string[] = [];
  /** How the bank's gateway responds when it gets a card, and after how long. */
  cardGateway: { answer: 'success' | 'failure' | 'silence'; afterMs: number } = { answer: 'success', afterMs: 400 };

  readonly pause = new Subject<void>();
  readonly resume = new Subject<void>();
  readonly pushes = new Subject<{ data: Record<string, unknown>; opened: boolean }>();
  readonly links = new Subject<string>();
  readonly scans = new Subject<string>();

  /** Chooses an answer in the open sheet, or in the next one that opens. */
  choose(words: string): void {
    if (!this.closeSheet(words)) this.choices.push(words);
  }
  /** Closes the open sheet. Returns false when there is none. */
  closeSheet(words?: string): boolean {
    const sheet = document.querySelector<HTMLDialogElement>('.phone-sheet');
    sheet?.close(words);
    return !!sheet;
  }

  private readonly notes: PhoneCall[] = [];

  /** Logs a call from the app. When the log gets long, the oldest calls are dropped. */
  note(facility: string, operation: string, ...args: unknown[]): void {
    this.notes.push({ facility, operation, args });
    if (this.notes.length > 2000) this.notes.shift();
  }

  calls(): PhoneCall[] {
    return [...this.notes];
  }
}

export const phone = new PretendPhone();
