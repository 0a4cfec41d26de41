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
  /** The operating system, its version and the version of the app, followed by the values that the caller passed. */
  values: unknown[];
}
type Appender = (entry: Entry) => void;

/** The log configuration. All installations load the same one from the web services. */
interface LogConfiguration {
  /** Entries below this level are not logged. */
  level?: Level;
  /** Also write entries to the console of the phone. */
  console?: boolean;
}
const LONGEST_WAIT_FOR_CONFIGURATION = 3000;

/**
 * The app's log. Secrets are removed from every value before it is logged. An error while logging never affects the
 * caller.
 */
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
      this.appenders.push(remoteAppender(this.http, this.env.webapp.urlLog, wanted));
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

  /** Loads the configuration from the web services. If it doesn't arrive in time, the default settings stay. */
  async loadConfiguration(): Promise<void> {
    try {
      const answer = await this.http.get(this.env.webapp.urlConfigLog, {}, {}, LONGEST_WAIT_FOR_CONFIGURATION);
      const configuration = JSON.parse(answer.data) as LogConfiguration | null;
      if (configuration?.level && LEVELS.includes(configuration.level)) this.level = configuration.level;
      if (configuration?.console === true) this.appenders.push(toConsole);
    } catch {
      // The phone may be offline. Keep the default settings.
    }
  }

  private write(level: Level, tag: string, values: unknown[]): Entry {
    const entry: Entry = {
      logger: settings.packageId,
      level,
      time: new Date().toISOString(),
      message: tag,
      values: [this.device.osName, this.device.osVersion, this.versionNumberApp, ...values.map(maskForLog)],
    };
    if (this.isWanted(entry)) this.appenders.forEach((append) => append(entry));
    return entry;
  }

  private isWanted({ level }: Entry): boolean {
    return LEVELS.indexOf(level) >= LEVELS.indexOf(this.level);
  }

  private async readVersion(): Promise<void> {
    await this.device.ready();
    this.versionNumberApp = await this.device.appVersion().catch(() => null);
  }
}

function toConsole({ level, message, values }: Entry): void {
  console[level === 'info' || level === 'warn' ? level : 'error'](message, ...values);
}

const SEND_EVERY_MS = 5000;
const LONGEST_QUEUE = 500;

/**
 * Collects entries and sends them regularly, one per request. If the server can't be reached, they stay in the queue for
 * the next time. When the queue is full, the oldest are dropped. The requests go directly through the phone's HTTP
 * client, so they are not logged themselves.
 */
function remoteAppender(http: NativeHttp, url: string, wanted: (entry: Entry) => boolean): Appender {
  const queue: Entry[] = [];
  let timer: ReturnType<typeof setTimeout> | undefined;

  async function send(): Promise<void> {
    while (queue.length) {
      const entry = queue.shift()!;
      // The level may have been changed after it was logged
      if (!wanted(entry)) continue;
      http.setDataSerializer('json');
      const unreachable = await http.post(url, [entry], {}, 30_000).then(
        () => false,
        (failure: { status?: number }) => !failure.status,
      );
      if (unreachable) {
        queue.unshift(entry);
        break;
      }
    }
    timer = queue.length ? setTimeout(send, SEND_EVERY_MS) : undefined;
  }

  return (entry) => {
    queue.push(entry);
    if (queue.length > LONGEST_QUEUE) queue.shift();
    timer ??= setTimeout(send, SEND_EVERY_MS);
  };
}
