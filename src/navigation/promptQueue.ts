import { openOverlayCount } from '@/ui-kit/overlays/openOverlayCount';
import { pageStack } from './stack/pageStack';

/**
 * Returns whether the app may open a prompt that the user hasn't asked for. Not while a sheet or
 * dialog is open, nor on pages where the user enters a code or a password, or that use the whole
 * screen (`undisturbed`).
 */
export function canShowPrompt(): boolean {
  const { pages, move } = pageStack.getState();
  const isUndisturbed = [pages.at(-1), move?.page].some((page) => page?.definition.undisturbed);
  return openOverlayCount.getState() === 0 && !isUndisturbed;
}

const TYPING_PAUSE_MS = 1000;
let lastInputAt = -TYPING_PAUSE_MS;
const recordTyping = ({ timeStamp }: Event) => {
  lastInputAt = timeStamp;
};
globalThis.addEventListener?.('input', recordTyping, true);

/**
 * Resolves once `mayOpen()` is true and the user has stopped typing: a dialog takes the focus, and
 * further keystrokes would be lost.
 */
async function waitUntilFree(mayOpen: () => boolean) {
  while (!mayOpen() || performance.now() < lastInputAt + TYPING_PAUSE_MS) {
    await new Promise((resolve) => setTimeout(resolve, 200));
  }
}

let lastPrompt: Promise<unknown> = Promise.resolve();

/**
 * For prompts that the user hasn't asked for. Calls `show` once all earlier prompts are closed and
 * nothing else is in front. `show` must resolve when the user closes the prompt.
 */
export function queuePrompt<T>(show: () => Promise<T>): Promise<T> {
  const turn = lastPrompt.then(() => waitUntilFree(canShowPrompt)).then(show);
  lastPrompt = turn.catch(() => {});
  return turn;
}

/**
 * For messages that the user is waiting for. Calls `show` once `mayOpen()` is true and the user
 * isn't typing. Prompts of `queuePrompt` wait until the message is closed.
 */
export function showBeforePrompts<T>(show: () => Promise<T>, mayOpen = () => true): Promise<T> {
  const shown = waitUntilFree(mayOpen).then(show);
  lastPrompt = Promise.allSettled([lastPrompt, shown]);
  return shown;
}

let firstPrompts: Promise<unknown> = Promise.resolve();

/** Makes `queueIntroduction` wait for more important prompts, such as an update or a warning. */
export function delayIntroductions(prompts: Promise<unknown>) {
  firstPrompts = prompts;
}

/** Like `queuePrompt`, but for tours and hints for new users. */
export const queueIntroduction = <T>(show: () => Promise<T>): Promise<T> =>
  firstPrompts.then(() => queuePrompt(show));
