import { Injectable } from '@angular/core';
import { defer, first, interval, type Observable, of, Subject, type Subscription } from 'rxjs';

const KEY = 'backgroundProcess';
const PERIOD = 3000;

/** Keeps track of long loads that run in the background, so that pages can wait for them. */
@Injectable({ providedIn: 'root' })
export class BackgroundProcessProvider {
  readonly statusClean = 'clean';
  readonly statusProcess = 'process';
  /** Emits every three seconds: `statusProcess` while something is running, otherwise `statusClean`. */
  readonly listenerCheckProcess = new Subject<string>();
  /** Emits once, as soon as nothing is running. */
  readonly idle: Observable<string> = defer(() =>
    this.read().length
      ? this.listenerCheckProcess.pipe(first((status) => status === this.statusClean))
      : of(this.statusClean),
  );
  private watcher?: Subscription;

  /** A process that was added twice must also be removed twice. */
  backgroundProcessAdd(name: string): void {
    this.write([...this.read(), `${name}-${Math.floor(Math.random() * 2_938_477)}`]);
  }

  backgroundProcessRemove(name: string): void {
    const running = this.read();
    const found = running.findIndex((entry) => entry.slice(0, entry.lastIndexOf('-')) === name);
    if (found >= 0) this.write(running.filter((_, at) => at !== found));
  }

  /** Removes all entries. Some may be left over if the app was closed during a load. */
  clear(): void {
    localStorage.removeItem(KEY);
  }

  startListenerCheckProcess(): void {
    this.watcher?.unsubscribe();
    this.watcher = interval(PERIOD).subscribe(() =>
      this.listenerCheckProcess.next(this.read().length ? this.statusProcess : this.statusClean),
    );
  }

  private read(): string[] {
    try {
      const entries: unknown = JSON.parse(localStorage.getItem(KEY) ?? '[]');
      return Array.isArray(entries) ? entries.map(String) : [];
    } catch {
      return [];
    }
  }
  private write(entries: string[]): void {
    localStorage.setItem(KEY, JSON.stringify(entries));
  }
}
