import { keyOfUser } from '@/platform/storage';
import { secretAttempts } from '@/session';

/** Counts wrong patterns. */
export const patternAttempts = secretAttempts((uid) => keyOfUser('app_lock_attempts', uid));
