import { keyOfUser } from '@/platform/storage';
import { createAttemptLimit } from '@/session';

/** Counts the attempts that the signed-in user has left to draw the right pattern. */
export const patternAttempts = createAttemptLimit((uid) => keyOfUser('app_lock_attempts', uid));
