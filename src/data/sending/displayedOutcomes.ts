import { type Attempt, markOutcomeSeen } from './attempts';

/** Attempts whose outcome this tab is displaying, by key. */
const displayed = new Map<string, Attempt>();

/**
 * Remembers that this outcome is being displayed. If the user repeats the action meanwhile, the
 * outcome counts as seen. An unknown outcome doesn't: the user has to confirm it.
 */
export function noteDisplayedOutcome(attempt: Attempt) {
  if (attempt.outcome?.kind !== 'unknown') displayed.set(attempt.key, attempt);
}

/**
 * Keys of taps that sent nothing, because the user hadn't seen the outcome of the previous action.
 * The user is now waiting for that outcome.
 */
const awaitedKeys = new Set<string>();
export const markUserWaiting = (key: string) => void awaitedKeys.add(key);
export const isUserWaiting = ({ key }: Attempt): boolean => awaitedKeys.has(key);
/**
 * Returns whether the user is waiting for this outcome, and resets that, as it is shown only once.
 */
export const clearWaitingUser = ({ key }: Attempt): boolean => awaitedKeys.delete(key);

/**
 * Called when a tap starts a new action: the displayed outcome of the previous one counts as seen.
 */
export function markDisplayedOutcomeSeen(uid: string | null, key: string) {
  awaitedKeys.delete(key);
  const attempt = displayed.get(key);
  displayed.delete(key);
  if (attempt?.uid === uid) markOutcomeSeen(attempt);
}
