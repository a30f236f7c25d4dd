import { hideToast, markToastRead, toastStore } from './showToast';

/**
 * Called at sign-in. Removes messages that are meant for another user, and counts them as read, so
 * that their `showToastUntilRead` resolves.
 */
export function dismissToastsOfOthers(uid: string) {
  const { toast, unread } = toastStore.getState();
  for (const candidate of [...unread, toast]) {
    if (!candidate?.owner || candidate.owner === uid) continue;
    markToastRead(candidate);
    hideToast(candidate);
  }
}
