import { toastStore } from './showToast';

/** For what can wait until the user has read what came of something: ends when that has gone. */
export function untilRead(): Promise<void> {
  const { toast } = toastStore.getState();
  if (!toast?.isWaitedFor) return Promise.resolve();
  return new Promise((resolve) => {
    const stop = toastStore.subscribe((now) => {
      if (now.toast === toast) return;
      stop();
      resolve();
    });
  });
}
