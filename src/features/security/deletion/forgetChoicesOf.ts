import { keyOfUser, kvStore } from '@/platform/storage';

/** What a user has searched for, looked at and chosen on this phone. It waits for who signs out, not for who is gone. */
export function forgetChoicesOf(uid: string) {
  for (const key of kvStore().keys()) {
    if (key.endsWith(keyOfUser('', uid)) || key.endsWith(`:${uid}`)) kvStore().remove(key);
  }
}
