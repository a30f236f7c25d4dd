import type { Reader } from '@/lib/read';

/** For stored text that holds tokens: the engine's own message about broken JSON would quote it. */
export function parseSecret<T>(json: string, read: Reader<T>): T {
  let value: unknown;
  try {
    value = JSON.parse(json);
  } catch {
    throw new SyntaxError('not JSON');
  }
  return read(value);
}
