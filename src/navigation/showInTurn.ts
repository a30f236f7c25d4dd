import { mayInterrupt, watchInterruptions } from './interruptions';

let last: Promise<unknown> = Promise.resolve();

function undisturbed(): Promise<void> {
  if (mayInterrupt()) return Promise.resolve();
  return new Promise((resolve) => {
    const stop = watchInterruptions(() => {
      if (!mayInterrupt()) return;
      stop();
      resolve();
    });
  });
}

/**
 * For what pops up by itself: `show` runs when the prompts before it are done and nothing else is
 * in front, and ends when the user is done with it.
 */
export function showInTurn<T>(show: () => Promise<T>): Promise<T> {
  const turn = last.then(undisturbed).then(show);
  last = turn.catch(() => {});
  return turn;
}
