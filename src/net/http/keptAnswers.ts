import { parseJson } from '@/lib/read';
import { kvStore } from '@/platform/storage';
import type { Answer, Outgoing } from './transport';

const GOOD_CODES: readonly unknown[] = [0, 200, '0', '200'];

/**
 * The body belongs to the key: requests that differ only there have different answers.
 * When room is short, the storage drops the entries that begin like this.
 */
export const answerKey = ({ method, address, body }: Outgoing, uid: string | null) =>
  `${method}_${address}_${body ?? ''}${uid ? `_u_${uid}` : ''}`;

export function keepIfGood(key: string, { status, text }: Answer, code: unknown) {
  if (status === 200 && GOOD_CODES.includes(code)) kvStore().set(key, text);
}

/** The last good answer; a broken entry counts as none. */
export function keptAnswer(key: string): unknown {
  const json = kvStore().get(key);
  if (json === null) return null;
  try {
    return parseJson(json);
  } catch {
    return null;
  }
}
