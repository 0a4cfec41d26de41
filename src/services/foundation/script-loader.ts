import { Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { settings } from '../../settings';
import { emit, emitError } from './stream';
import { isTrustedAddress } from './trusted-address';

export interface ScriptRecord {
  src: string;
  loaded?: boolean;
}
export interface ScriptAttribute {
  attrKey: string;
  attrValue: string;
}

/** Adds external scripts and style sheets to the document, each only once. The element's id is its URL. */
@Injectable({ providedIn: 'root' })
export class ScriptLoaderProvider {
  /** If `setId` is false, the script is added again on every call. */
  loadScript<T extends ScriptRecord>(
    script: T,
    attributes: ScriptAttribute[] | null = [],
    async = true,
    noCache = true,
    setId = true,
  ): Observable<T> {
    return this.load(script, 'script', () => {
      const element = document.createElement('script');
      element.src = noCache ? fresh(script.src) : script.src;
      element.async = async;
      if (setId) element.id = script.src;
      for (const { attrKey, attrValue } of attributes ?? []) element.setAttribute(attrKey, attrValue);
      return document.body.appendChild(element);
    });
  }

  loadLinks<T extends ScriptRecord>(link: T): Observable<T> {
    return this.load(link, 'link', () => {
      const element = document.createElement('link');
      element.rel = 'stylesheet';
      element.href = fresh(link.src);
      element.id = link.src;
      return document.head.appendChild(element);
    });
  }

  private load<T extends ScriptRecord>(record: T, kind: 'script' | 'link', add: () => HTMLElement): Observable<T> {
    return new Observable<T>((observer) => {
      if (document.getElementById(record.src)) return emit(observer, record, true);
      const failure = `Couldn't load ${kind} ${record.src}`;
      // A script can do everything that the app can do, so load it only from known hosts
      if (!isTrustedAddress(record.src, settings.scriptHosts)) return emitError(observer, failure);
      const element = add();
      element.onload = () => {
        record.loaded = true;
        emit(observer, record, true);
      };
      element.onerror = () => {
        element.remove(); // so that the next call tries again
        emitError(observer, failure);
      };
    });
  }
}

/** The added parameter makes sure that no cached copy is used. */
const fresh = (src: string) => `${src}${src.includes('?') ? '&' : '?'}nocache=${Date.now()}`;
