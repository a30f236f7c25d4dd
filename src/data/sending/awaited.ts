import { currentSession } from '@/session';
import { l10nTranslate } from '@/texts';
import { knownUnread } from './attempts';
import { isUnderWay } from './lanes';
import { lookUpAgain } from './lookUp';
import { isLookedAfterHere } from './ownership';
import { noteQuestion } from './reading';
import { sayTo } from './sayTo';

/** Says what a tap under these keys has to wait for. The answer to that, which may come next, doesn't hide it. */
export async function tellAwaited(keys: readonly string[]): Promise<void> {
  const { uid } = currentSession();
  const awaited = knownUnread(uid, keys).findLast(({ outcome }) => !outcome);
  const lookUp = awaited && (await lookUpAgain(awaited.kind, awaited.wanted));
  const text = lookUp
    ? l10nTranslate('sending_awaited', { title: lookUp.title() })
    : l10nTranslate('sending_busy');
  await sayTo(uid, text, { kind: 'info' });
}

/**
 * Whether a request has left under this key, and may have been carried out: its user has yet to read what
 * came of it.
 */
export const hasLeft = (key: string): boolean =>
  knownUnread(currentSession().uid, [key]).some(({ outcome }) => outcome?.kind !== 'refused');

/**
 * For what asks the user something before it sends: whether it could leave now. If it has to wait, he hears
 * at once for what. A late change lets its equal through if it may be repeated, but nobody who awaits it.
 * What another page has sent is looked for when this one is sent: that page may have gone, or sleep.
 */
export function isFreeOrTell(key: string, ...awaits: readonly string[]): boolean {
  const late = knownUnread(currentSession().uid, awaits).filter(
    ({ id, outcome }) => !outcome && isLookedAfterHere(id),
  );
  const inTheWay = [key, ...awaits].filter(
    (one) => isUnderWay(one) || late.some((attempt) => attempt.key === one),
  );
  if (inTheWay.length === 0) return true;
  inTheWay.forEach(noteQuestion);
  void tellAwaited(inTheWay);
  return false;
}
