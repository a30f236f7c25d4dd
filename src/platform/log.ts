import { onEntriesSkipped } from '@/lib/read';

type Level = 'debug' | 'warning' | 'error';

export interface LogLine {
  level: Level;
  text: string;
  time: number;
}

const lines: LogLine[] = [];
const MAX_LINES = 500;

function write(level: Level, text: string) {
  lines.push({ level, text, time: Date.now() });
  if (lines.length > MAX_LINES) lines.shift();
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
  recent: (): readonly LogLine[] => lines,
};

onEntriesSkipped((summary) => log.warning(`Invalid records skipped: ${summary}`));

export function describeError(error: unknown): string {
  return error instanceof Error ? `${error.name}: ${error.message}` : String(error);
}
