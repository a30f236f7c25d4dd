import { onLeftOut } from '@/lib/read';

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

/** The app log. Never hand it a token, a password or a stored user record. */
export const log = {
  debug: (text: string) => write('debug', text),
  warning: (text: string) => write('warning', text),
  error: (text: string) => write('error', text),
  /** The latest lines, oldest first: for a feedback ticket and for tests. */
  recent: (): readonly LogLine[] => kept,
};

onLeftOut((what) => log.warning(`unreadable records: ${what}`));

export function errorText(error: unknown): string {
  return error instanceof Error ? `${error.name}: ${error.message}` : String(error);
}
