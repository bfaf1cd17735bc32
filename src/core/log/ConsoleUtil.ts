import { platformName } from '#/platform/client';
import { toJson, writeLog } from './logFiles';

interface LogGlobals {
  /** Set by builds that record everything. */
  debugMode?: boolean;
  /** The original console. */
  consoleBak?: Console;
}
const globals = globalThis as LogGlobals;

const tags = {
  info: undefined,
  log: undefined,
  assert: undefined,
  warn: 'rnlogWarn',
  debug: 'rnlogDebug',
  error: 'rnlogError',
} as const;

/** Replaces the console. In debug mode it also writes everything to log files, otherwise it only passes on problems. */
function initConsole(): void {
  if (globals.consoleBak) return;
  const previous = globalThis.console;
  globals.consoleBak = previous;
  const failed = (error: unknown) => previous.error('日志写入失败', error);

  const capture = (level: keyof typeof tags, values: unknown[]): void => {
    const [message, ...others] = values;
    try {
      if (!globals.debugMode) {
        if (tags[level]) previous.error(tags[level], toJson({ message, ...others }));
        return;
      }
      (previous[level] as (...values: unknown[]) => void)(...values);
      if (platformName !== 'web') writeLog(values).catch(failed);
    } catch (error) {
      failed(error);
    }
  };
  const captured = Object.keys(tags).map((level) => [
    level,
    (...values: unknown[]) => capture(level as keyof typeof tags, values),
  ]);
  globalThis.console = Object.assign(Object.create(previous), Object.fromEntries(captured));
}

/** For builds and shells that keep a log. They call it at start-up. The client itself does not. */
export const ConsoleUtil = { initConsole };
