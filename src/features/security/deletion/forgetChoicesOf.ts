import { kvStore } from '@/platform/storage';

/**
 * What a user has searched for, looked at and chosen on this phone. It waits for who signs out, not for
 * who is gone. The number stands at the end of a name, or within it: charts are kept for each symbol.
 */
export function forgetChoicesOf(uid: string) {
  for (const key of kvStore().keys()) {
    if (key.split(/[:_]/).includes(uid)) kvStore().remove(key);
  }
}
