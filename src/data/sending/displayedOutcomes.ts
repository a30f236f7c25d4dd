import { type Attempt, markOutcomeSeen } from './attempts';

/** Attempts whose outcome this tab is displaying, by key. */
const onScreen = new Map<string, Attempt>();

/**
 * Remembers that this outcome is being displayed. If the user repeats the action meanwhile, the
 * outcome counts as seen. An unknown outcome doesn't: the user has to confirm it.
 */
export function noteDisplayedOutcome(attempt: Attempt) {
  if (attempt.outcome?.kind !== 'unknown') onScreen.set(attempt.key, attempt);
}

/**
 * Keys of taps that sent nothing, because the user hadn't seen the outcome of the previous action.
 * The user is now waiting for that outcome.
 */
const questions = new Set<string>();
export const noteWaitingUser = (key: string) => void questions.add(key);
export const isUserWaiting = ({ key }: Attempt): boolean => questions.has(key);
/**
 * Returns whether the user is waiting for this outcome, and resets that, as it is shown only once.
 */
export const clearWaitingUser = ({ key }: Attempt): boolean => questions.delete(key);

/**
 * Called when a tap starts a new action: the displayed outcome of the previous one counts as seen.
 */
export function markDisplayedOutcomeSeen(uid: string | null, key: string) {
  questions.delete(key);
  const attempt = onScreen.get(key);
  onScreen.delete(key);
  if (attempt?.uid === uid) markOutcomeSeen(attempt);
}
