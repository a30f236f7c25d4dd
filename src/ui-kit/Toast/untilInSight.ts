import { sight } from './showToast';

/** Ends as soon as somebody can look at what the screen shows. */
export function untilInSight(): Promise<void> {
  if (sight.getState().isFree) return Promise.resolve();
  return new Promise((resolve) => {
    const stop = sight.subscribe(({ isFree }) => {
      if (!isFree) return;
      stop();
      resolve();
    });
  });
}
