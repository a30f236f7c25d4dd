import { openOverlays } from '@/ui-kit/overlays/openOverlays';
import { pageStack } from './stack/pageStack';

/**
 * Whether something may pop up by itself: not over a sheet or dialog, nor while the user gives a
 * code or a password, or has the whole screen for one thing.
 */
export function mayInterrupt(): boolean {
  const { pages, move } = pageStack.getState();
  const isUndisturbed = [pages.at(-1), move?.page].some((page) => page?.row.undisturbed);
  return openOverlays.getState() === 0 && !isUndisturbed;
}

const QUIET_MS = 1000;
let typedAt = -QUIET_MS;
const noteTyping = ({ timeStamp }: Event) => {
  typedAt = timeStamp;
};
globalThis.addEventListener?.('input', noteTyping, true);

/** Ends when `mayOpen` says so and nobody types: a dialog takes the keyboard, and the next letters are lost. */
async function untilFree(mayOpen: () => boolean) {
  while (!mayOpen() || performance.now() < typedAt + QUIET_MS) {
    await new Promise((resolve) => setTimeout(resolve, 200));
  }
}

let last: Promise<unknown> = Promise.resolve();

/**
 * For what pops up by itself: `show` runs when the prompts before it are done and nothing else is
 * in front, and ends when the user is done with it.
 */
export function showInTurn<T>(show: () => Promise<T>): Promise<T> {
  const turn = last.then(() => untilFree(mayInterrupt)).then(show);
  last = turn.catch(() => {});
  return turn;
}

/**
 * For who waits for it: `show` runs as soon as `mayOpen` says so and he doesn't type, and what pops up by
 * itself waits for its end.
 */
export function showAtOnce<T>(show: () => Promise<T>, mayOpen = () => true): Promise<T> {
  const shown = untilFree(mayOpen).then(show);
  last = Promise.allSettled([last, shown]);
  return shown;
}

let firstPrompts: Promise<unknown> = Promise.resolve();

/** What introduces something waits for these: an update, or a warning, matters more. */
export function introduceAfter(prompts: Promise<unknown>) {
  firstPrompts = prompts;
}

/** For what shows newcomers something, in its turn. */
export const introduceInTurn = <T>(show: () => Promise<T>): Promise<T> =>
  firstPrompts.then(() => showInTurn(show));
