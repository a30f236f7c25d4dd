import { useEffect, useEffectEvent } from 'react';
import { appBackLayer } from '@/ui-kit/overlays/BackLayer';
import { canPopRoute, type MoveOptions, pop } from './navigate';
import { topPage } from './stack/pageStack';

export const SECOND_PRESS_MS = 2_000;

let askBeforeLeaving: (() => void) | null = null;
let askedAt = Number.NEGATIVE_INFINITY;

/**
 * Sets the function that asks for a second back press before the app is left. Returns the function
 * that removes it.
 */
function setLeavePrompt(ask: () => void): () => void {
  askBeforeLeaving = ask;
  return () => {
    if (askBeforeLeaving === ask) askBeforeLeaving = null;
  };
}

/**
 * Returns whether a back gesture would do something else than close the page, such as close a
 * sheet.
 */
export const isBackIntercepted = () =>
  !appBackLayer.isEmpty || !(topPage()?.back.isEmpty ?? true) || topPage()?.row.staysOnTop === true;

/**
 * What a back press has done. For `leave`, nothing was left to close, and the caller has to leave
 * the app.
 */
type BackOutcome = 'handled' | 'popped' | 'asked' | 'leave';

export function pressBack(options?: MoveOptions): BackOutcome {
  if (appBackLayer.press() || topPage()?.back.press()) return 'handled';
  if (topPage()?.row.staysOnTop) return 'handled';
  if (canPopRoute()) {
    pop({ ...options, isBack: true });
    return 'popped';
  }
  if (!askBeforeLeaving || Date.now() - askedAt <= SECOND_PRESS_MS) return 'leave';
  askedAt = Date.now();
  askBeforeLeaving();
  return 'asked';
}

/**
 * For the first page: the first back press calls `ask`, a second one within two seconds leaves the
 * app.
 */
export function useAppExitPrompt(ask: () => void) {
  const onBack = useEffectEvent(ask);
  useEffect(() => setLeavePrompt(() => onBack()), []);
}
