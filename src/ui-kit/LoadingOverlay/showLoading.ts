import { createStore } from 'zustand/vanilla';
import { appBackLayer, type BackLayer } from '../overlays/BackLayer';
import { frontLayers, type OpenedOverlay, openedOverlays } from '../overlays/openOverlay';

/** Nobody is kept from the page, or from going back, for longer than that. */
export const HELD_MS = 3_000;

/** Keeps still what was on top when it began: whatever opens later lies above it, and can be used. */
export interface Hold {
  readonly since: number;
  readonly page: BackLayer;
  /** The sheets and dialogs that were open by then. */
  readonly open: readonly number[];
  /** For so long nothing is drawn, and its button goes on hearing taps. */
  readonly pause: number;
  readonly button: HTMLElement | null;
  /** Where the user was, and before that: a dialog that the tap closes takes its button along. */
  readonly focused: readonly (Element | null)[];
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

const holdsOnTop = () =>
  onTopOf(holds.getState(), openedOverlays.getState(), frontLayers.getState());

function end(hold: Hold) {
  if (!holds.getState().includes(hold)) return;
  holds.setState((all) => all.filter((other) => other !== hold), true);
  hold.onEnd();
}

let lastButton: HTMLElement | null = null;
// Also loaded where there is no page.
globalThis.addEventListener?.(
  'click',
  ({ target }) => {
    const button = target instanceof Element ? target.closest('button') : null;
    if (button) lastButton = button;
  },
  { capture: true, passive: true },
);

/**
 * Keeps all touches away from what is on top, and soon shows why, until the answer is called. `pause` is
 * for a button that waits so many milliseconds for further taps; `onEnd` hears of it whoever ends it.
 */
export function showLoading({ pause = 0, onEnd = () => {} } = {}): () => void {
  const overlays = openedOverlays.getState();
  const hold: Hold = {
    since: Date.now(),
    page: frontLayers.getState().shown,
    open: overlays.map(({ key }) => key),
    pause,
    button: pause > 0 ? lastButton : null,
    focused: [
      globalThis.document?.activeElement ?? null,
      ...overlays.map(({ opener }) => opener).toReversed(),
    ],
    onEnd,
  };
  holds.setState((all) => [...all, hold], true);
  return () => end(hold);
}

/**
 * All that holds the page at this moment belongs to one tap, as nothing else could be tapped since.
 * Answers how to end that, and no hold that begins later.
 */
export function whatIsHeld(): () => void {
  const held = holdsOnTop();
  return () => held.forEach(end);
}

let departures = 0;

type Tap = Pick<MouseEvent, 'clientX' | 'clientY'>;

function isOn(button: Element, { clientX, clientY }: Tap): boolean {
  const { left, right, top, bottom } = button.getBoundingClientRect();
  return clientX >= left && clientX <= right && clientY >= top && clientY <= bottom;
}

/** A tap on the cover may be meant for a button that waits for more of them. */
export function passTapOn(tap: Tap) {
  const isMeant = ({ button, since, pause }: Hold) =>
    button && Date.now() - since < pause && isOn(button, tap);
  holdsOnTop().find(isMeant)?.button?.click();
}

/** Or for the arrow, or the cross, that leaves what is held: not every phone has a gesture for that. */
export const isOnWayOut = (tap: Tap): boolean =>
  [...document.querySelectorAll('[data-way-out]')].some((button) => isOn(button, tap));

/** For the back gesture. Answers whether the user has waited long enough to leave what is held. */
export function leaveHeld(): boolean {
  const held = holdsOnTop();
  // What began first began with the tap.
  if (!held.some(({ since }) => Date.now() - since >= HELD_MS)) return false;
  departures += 1;
  held.forEach(end);
  return true;
}

/** Answers later whether the user is still at what he is at now. */
export function watchPlace(): () => boolean {
  const { visit } = frontLayers.getState();
  const before = departures;
  return () => frontLayers.getState().visit === visit && departures === before;
}

/** Ends what somebody has begun and left. Nobody has to handle it: there is nothing to tell. */
export class HasLeft extends Error {
  override readonly name = 'HasLeft';
}

/**
 * Covers what is on top until the answer is there. Whoever has left it by then gets none: nothing
 * opens over what he is at now. Sign-ins, which lead to other pages by themselves, take `showLoading`.
 */
export async function whileLoading<T>(answer: Promise<T>): Promise<T> {
  const isHere = watchPlace();
  await Promise.allSettled([answer]).finally(showLoading());
  if (!isHere()) throw new HasLeft();
  return answer;
}
