import { useEffect, useEffectEvent } from 'react';
import { appBackLayer } from '@/ui-kit/overlays/BackLayer';
import { canPopRoute, type MoveOptions, pop } from './navigate';
import { topPage } from './stack/pageStack';

export const SECOND_PRESS_MS = 2_000;

let showExitPrompt: (() => void) | null = null;
let exitPromptShownAt = Number.NEGATIVE_INFINITY;

/**
 * Sets the function that asks for a second back press before the app is left. Returns the function
 * that removes it.
 */
function setExitPrompt(prompt: () => void): () => void {
  showExitPrompt = prompt;
  return () => {
    if (showExitPrompt === prompt) showExitPrompt = null;
  };
}

/**
 * Returns whether a back gesture would do something else than close the page, such as close a
 * sheet.
 */
export const isBackIntercepted = () =>
  !appBackLayer.isEmpty ||
  !(topPage()?.backLayer.isEmpty ?? true) ||
  topPage()?.definition.staysOnTop === true;

/**
 * What a back press has done. For `asked`, the exit prompt was shown. For `leave`, nothing was left
 * to close, and the caller has to leave the app.
 */
type BackOutcome = 'handled' | 'popped' | 'asked' | 'leave';

export function pressBack(options?: MoveOptions): BackOutcome {
  if (appBackLayer.pressBack() || topPage()?.backLayer.pressBack()) return 'handled';
  if (topPage()?.definition.staysOnTop) return 'handled';
  if (canPopRoute()) {
    pop({ ...options, isBack: true });
    return 'popped';
  }
  if (!showExitPrompt || Date.now() - exitPromptShownAt <= SECOND_PRESS_MS) return 'leave';
  exitPromptShownAt = Date.now();
  showExitPrompt();
  return 'asked';
}

/**
 * For the first page: the first back press calls `prompt`, a second one within two seconds leaves
 * the app.
 */
export function useAppExitPrompt(prompt: () => void) {
  const onBack = useEffectEvent(prompt);
  useEffect(() => setExitPrompt(() => onBack()), []);
}
