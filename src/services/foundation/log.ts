import { inject, Injectable } from '@angular/core';
import { Device } from '@platform/device';
import { NativeHttp } from '@platform/native-http';
import { settings } from '../../settings';
import { AppConfigProvider } from './config';
import { maskForLog } from './log-mask';

const LEVELS = ['info', 'warn', 'error', 'fatal', 'off'] as const;
type Level = (typeof LEVELS)[number];

interface Entry {
  logger: string;
  level: Level;
  time: string;
  /** The class or operation that logs. */
  message: string;
  /** Phone, system version and app version, then what the caller gave. */
  values: unknown[];
}
type Appender = (entry: Entry) => void;

/** What the web services set for every installation. */
interface LogConfiguration {
  /** Entries below it are dropped. */
  level?: Level;
  /** Also write to the device's console. */
  console?: boolean;
}
const LONGEST_WAIT_FOR_CONFIGURATION = 3000;

/** The app's log. No secret gets into it: every value is masked first. Logging never fails its caller. */
@Injectable({ providedIn: 'root' })
export class LogProvider {
  private readonly device = inject(Device);
  private readonly http = inject(NativeHttp);
  private readonly env = inject(AppConfigProvider).env;
  private readonly appenders: Appender[] = [];
  private level: Level = 'info';
  private versionNumberApp: string | null = null;

  constructor() {
    if (!this.env.miscellaneous.disabledLogAjax) {
      const wanted = (entry: Entry) => this.isWanted(entry);
      this.appenders.push(remoteAppender(this.http, this.env.webapp.urlLog, wanted, { everyMs: 5000, batchSize: 1 }));
    }
    void this.readVersion();
  }

  info(tag: string, ...values: unknown[]): void {
    const entry = this.write('info', tag, values);
    if (this.env.miscellaneous.debug) toConsole(entry);
  }
  warn(tag: string, ...values: unknown[]): void {
    this.write('warn', tag, values);
  }
  error(tag: string, ...values: unknown[]): void {
    this.write('error', tag, values);
  }
  fatal(tag: string, ...values: unknown[]): void {
    this.write('fatal', tag, values);
  }

  /** Takes over the web services' configuration. Without an answer in time the log works as it does by default. */
  async loadConfiguration(): Promise<void> {
    try {
      const answer = await this.http.get(this.env.webapp.urlConfigLog, {}, {}, LONGEST_WAIT_FOR_CONFIGURATION);
      const configuration = JSON.parse(answer.data) as LogConfiguration | null;
      if (configuration?.level && LEVELS.includes(configuration.level)) this.level = configuration.level;
      if (configuration?.console === true) this.appenders.push(toConsole);
    } catch {
      // A phone that is offline starts all the same.
    }
  }

  private write(level: Level, tag: string, values: unknown[]): Entry {
    const device = [this.device.osName, this.device.osVersion, ...(this.device.isPhone ? [this.versionNumberApp] : [])];
    const entry: Entry = {
      logger: settings.packageId,
      level,
      time: new Date().toISOString(),
      message: tag,
      values: [...device, ...values.map(maskForLog)],
    };
    if (this.isWanted(entry)) this.appenders.forEach((append) => append(entry));
    return entry;
  }

  private isWanted({ level }: Entry): boolean {
    return LEVELS.indexOf(level) >= LEVELS.indexOf(this.level);
  }

  private async readVersion(): Promise<void> {
    await this.device.ready();
    if (this.device.isPhone) this.versionNumberApp = await this.device.appVersion().catch(() => null);
  }
}

function toConsole({ level, message, values }: Entry): void {
  console[level === 'info' || level === 'warn' ? level : 'error'](message, ...values);
}

const MOST_WAITING = 500;

/**
 * Collects entries and posts them now and then, so many a post. What could not be sent waits for the next time;
 * the oldest go when too many wait. It posts by the phone's client itself, so its own calls are never logged.
 */
function remoteAppender(
  http: NativeHttp,
  url: string,
  wanted: (entry: Entry) => boolean,
  { everyMs = 5000, batchSize = 1 },
): Appender {
  const waiting: Entry[] = [];
  let timer: ReturnType<typeof setTimeout> | undefined;

  async function send(): Promise<void> {
    while (waiting.length) {
      // The configuration may have come since they were written
      const batch = waiting.splice(0, batchSize).filter(wanted);
      if (!batch.length) continue;
      http.setDataSerializer('json');
      const unreachable = await http.post(url, batch, {}, 30_000).then(
        () => false,
        (failure: { status?: number }) => !failure.status,
      );
      if (unreachable) {
        waiting.unshift(...batch);
        break;
      }
    }
    timer = waiting.length ? setTimeout(send, everyMs) : undefined;
  }

  return (entry) => {
    waiting.push(entry);
    if (waiting.length > MOST_WAITING) waiting.shift();
    timer ??= setTimeout(send, everyMs);
  };
}
