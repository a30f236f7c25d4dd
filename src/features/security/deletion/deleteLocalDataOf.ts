import { kvStore } from '@/platform/storage';

/**
 * Deletes the searches and settings of a deleted account from this phone. Users who only sign out
 * keep theirs. The user ID can be in the middle of a storage key, as charts are stored for each
 * symbol.
 */
export function deleteLocalDataOf(uid: string) {
  for (const key of kvStore().keys()) {
    if (key.split(/[:_]/).includes(uid)) kvStore().remove(key);
  }
}
