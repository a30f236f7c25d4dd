import { type Attempt, closeAttempt } from './attempts';

/** By key, what this page is telling. */
const onScreen = new Map<string, Attempt>();

/**
 * Whoever taps again where he is being told what came of the last one has read that. That nobody knows
 * is told until he says so.
 */
export function noteReading(attempt: Attempt) {
  if (attempt.outcome?.kind !== 'unknown') onScreen.set(attempt.key, attempt);
}

/** Keys under which a user has tapped in vain, since he doesn't know yet what came of the last one. */
const questions = new Set<string>();
export const noteQuestion = (key: string) => void questions.add(key);
export const hasQuestion = ({ key }: Attempt): boolean => questions.has(key);
/** Whether somebody has asked what came of it; he is answered once. */
export const takeQuestion = ({ key }: Attempt): boolean => questions.delete(key);

/** For a tap that begins something new. */
export function closeWhatIsRead(uid: string | null, key: string) {
  questions.delete(key);
  const attempt = onScreen.get(key);
  onScreen.delete(key);
  if (attempt?.uid === uid) closeAttempt(attempt);
}
