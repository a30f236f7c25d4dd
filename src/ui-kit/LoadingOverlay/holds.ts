import { createStore } from 'zustand/vanilla';
import { appBackLayer, type BackLayer } from '../overlays/BackLayer';
import { frontLayers, type OpenedOverlay, openedOverlays } from '../overlays/openOverlay';
import { noteDeparture } from '../overlays/watchPlace';

/**
 * Keeps still what was on top when it began, until it is known what came of it: whatever opens later lies
 * above it, and can be used.
 */
export interface Hold {
  readonly id: number;
  readonly page: BackLayer;
  /** Its sheets and dialogs that were open by then. What lies above all pages stays free. */
  readonly open: readonly number[];
  /** Until then nothing is drawn, and the button goes on hearing taps. 0 without such a pause. */
  readonly pausesUntil: number;
  readonly button: HTMLElement | null;
  /** Where the user was, and before that: a dialog that the tap closes takes its button along. */
  readonly focused: readonly (Element | null)[];
  /** It holds the first page alone, which can't be left. */
  readonly isOnFirstPage: boolean;
  /** Going back gives up only what is waited for: the page stays, with what it has already. */
  readonly isStep: boolean;
  /** What is still on its way, in words. */
  readonly about: string | null;
  /** Called once, by whatever it ends: the answer, the user who goes back, or what may be free by then. */
  readonly onEnd: () => void;
}

export const holds = createStore<readonly Hold[]>(() => []);

/** Those of `all` that keep still what lies on top now. */
export function onTopOf(
  all: readonly Hold[],
  overlays: readonly OpenedOverlay[],
  { shown }: { readonly shown: BackLayer },
): readonly Hold[] {
  const above = overlays.filter(
    ({ open, layer }) => open && (layer === shown || layer === appBackLayer),
  );
  return all.filter(
    ({ page, open }) => page === shown && above.every(({ key }) => open.includes(key)),
  );
}

export const holdsOnTop = () =>
  onTopOf(holds.getState(), openedOverlays.getState(), frontLayers.getState());

/** The same of the page, sheet or dialog below the lock, if the app is locked. */
export const holdsOnPage = () =>
  onTopOf(holds.getState(), openedOverlays.getState(), { shown: frontLayers.getState().page });

export function endHold({ id }: Pick<Hold, 'id'>) {
  const ended = holds.getState().find((hold) => hold.id === id);
  holds.setState((all) => all.filter((hold) => hold !== ended), true);
  ended?.onEnd();
}

/** Nobody is kept from going back for longer than that. */
export const HELD_MS = 3_000;

/** The user goes back from what is held, if only by a step: whatever he has begun there ends. */
export function goBackFromHeld() {
  noteDeparture();
  holdsOnTop().forEach(endHold);
}
