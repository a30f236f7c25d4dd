import { keyOfUser } from '@/platform/storage';
import { attemptsAt } from '@/session';

/** At drawing the pattern. */
export const patternAttempts = attemptsAt((uid) => keyOfUser('app_lock_attempts', uid));
