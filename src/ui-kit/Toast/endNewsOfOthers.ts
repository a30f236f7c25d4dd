import { hideToast, noteRead, toastStore } from './showToast';

/** For a sign-in: what is meant for one user isn't shown to the next. Whoever waits for a reader has waited enough. */
export function endNewsOfOthers(uid: string) {
  const { toast, unread } = toastStore.getState();
  for (const one of [...unread, toast]) {
    if (!one?.owner || one.owner === uid) continue;
    noteRead(one);
    hideToast(one);
  }
}
