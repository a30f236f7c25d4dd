import { keyOfUser } from '@/platform/storage';
import { createAttemptLimit } from '@/session';

/** Counts wrong patterns. */
export const patternAttempts = createAttemptLimit((uid) => keyOfUser('app_lock_attempts', uid));
