import { Injectable } from '@angular/core';
import { filter, map, type Observable, Subject } from 'rxjs';

/** Named events, for screens and services that don't know each other. */
@Injectable({ providedIn: 'root' })
export class EventBus {
  private readonly events = new Subject<{ name: string; args: unknown[] }>();

  publish(name: string, ...args: unknown[]): void {
    this.events.next({ name, args });
  }
  /** Emits the arguments of every event with that name. */
  on(name: string): Observable<unknown[]> {
    return this.events.pipe(
      filter((event) => event.name === name),
      map((event) => event.args),
    );
  }
}
