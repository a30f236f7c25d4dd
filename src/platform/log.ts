import { onEntriesSkipped } from '@/lib/read';

type Level = 'debug' | 'warning' | 'error';

export interface LogLine {
  level: Level;
  text: string;
  time: number;
}

const kept: LogLine[] = [];
const KEPT_LINES = 500;

function write(level: Level, text: string) {
  kept.push({ level, text, time: Date.now() });
  if (kept.length > KEPT_LINES) kept.shift();
  if (level === 'error') console.error(text);
  else if (level === 'warning') console.warn(text);
  else if (import.meta.env?.DEV) console.debug(text);
}

/** The app's log. Never pass a token, a password or a stored user record. */
export const log = {
  debug: (text: string) => write('debug', text),
  warning: (text: string) => write('warning', text),
  error: (text: string) => write('error', text),
  /** Returns the latest entries, oldest first. For tests. */
  recent: (): readonly LogLine[] => kept,
};

onEntriesSkipped((what) => log.warning(`Invalid records skipped: ${what}`));

export function describeError(error: unknown): string {
  return error instanceof Error ? `${error.name}: ${error.message}` : String(error);
}
