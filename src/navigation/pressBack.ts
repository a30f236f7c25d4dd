import { useEffect, useEffectEvent } from 'react';
import { appBackLayer } from '@/ui-kit/overlays/BackLayer';
import { canPopRoute, type MoveOptions, pop } from './navigate';
import { topPage } from './stack/pageStack';

export const SECOND_PRESS_MS = 2_000;

let askBeforeLeaving: (() => void) | null = null;
let askedAt = Number.NEGATIVE_INFINITY;

/** The first page may ask for a second press before the app is left. */
function setLeavePrompt(ask: () => void): () => void {
  askBeforeLeaving = ask;
  return () => {
    if (askBeforeLeaving === ask) askBeforeLeaving = null;
  };
}

/** Whether something on the page, or above all pages, takes the back gesture for itself. */
export const isBackTaken = () =>
  !appBackLayer.isEmpty || !(topPage()?.back.isEmpty ?? true) || topPage()?.row.staysOnTop === true;

/** What a back press did: closed an overlay, closed a page, asked for a second press, or nothing. */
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

/** For the first page: the first back press runs `ask`, a second one within two seconds leaves the app. */
export function useLeavePrompt(ask: () => void) {
  const onBack = useEffectEvent(ask);
  useEffect(() => setLeavePrompt(() => onBack()), []);
}
