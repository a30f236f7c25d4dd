import { currentSession } from '@/session';
import { l10nTranslate } from '@/texts';
import { isHandledByThisTab } from './attemptLocks';
import { getLoadedUnseenAttempts } from './attempts';
import { restoreLookUp } from './defineLookUp';
import { markUserWaiting } from './displayedOutcomes';
import { isActionPending } from './pendingActions';
import { showMessageTo } from './showMessageTo';

/**
 * Shows which pending action blocks a tap with these keys. The message stays visible when the
 * outcome of that action appears next.
 */
export async function showBlockingAction(keys: readonly string[]): Promise<void> {
  const { uid } = currentSession();
  const pendingAttempt = getLoadedUnseenAttempts(uid, keys).findLast(({ outcome }) => !outcome);
  const lookUp =
    pendingAttempt && (await restoreLookUp(pendingAttempt.kind, pendingAttempt.wanted));
  const text = lookUp
    ? l10nTranslate('sending_awaited', { title: lookUp.title() })
    : l10nTranslate('sending_busy');
  await showMessageTo(uid, text, { kind: 'info' });
}

/**
 * Returns whether a request with this key was sent and may have been carried out, and the user
 * hasn't seen its outcome yet.
 */
export const mayHaveSucceeded = (key: string): boolean =>
  getLoadedUnseenAttempts(currentSession().uid, [key]).some(
    ({ outcome }) => outcome?.kind !== 'refused',
  );

/**
 * Returns whether an action with this key could be sent now. If not, shows what it has to wait for.
 * Call it before the user has to confirm anything or enter codes.
 *
 * While the response to an action with `mayRepeat` is late, the user can send the same action
 * again, but not actions that await it. Actions of other tabs are ignored here, as those tabs may
 * be closed or suspended: `sendOnce` checks them.
 */
export function canSendOrNotify(key: string, ...awaits: readonly string[]): boolean {
  const pendingAttempts = getLoadedUnseenAttempts(currentSession().uid, awaits).filter(
    ({ id, outcome }) => !outcome && isHandledByThisTab(id),
  );
  const blockingKeys = [key, ...awaits].filter(
    (candidate) =>
      isActionPending(candidate) || pendingAttempts.some((attempt) => attempt.key === candidate),
  );
  if (blockingKeys.length === 0) return true;
  blockingKeys.forEach(markUserWaiting);
  void showBlockingAction(blockingKeys);
  return false;
}
