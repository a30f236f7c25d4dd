import { createStore } from 'zustand/vanilla';
import { appBackLayer, type BackLayer } from '../overlays/BackLayer';
import { frontLayers, type OpenedOverlay, openedOverlays } from '../overlays/openOverlay';

/** Nobody is kept from going back for longer than that. */
export const HELD_MS = 3_000;

/**
 * Keeps still what was on top when it began, until it is known what came of it: whatever opens later lies
 * above it, and can be used.
 */
export interface Hold {
  readonly id: number;
  /** When it began or, after a `pause`, what is held leaves. */
  readonly since: number;
  readonly page: BackLayer;
  /** The sheets and dialogs that were open by then. */
  readonly open: readonly number[];
  /** For so long nothing is drawn, and its button goes on hearing taps. */
  readonly pause: number;
  readonly button: HTMLElement | null;
  /** Where the user was, and before that: a dialog that the tap closes takes its button along. */
  readonly focused: readonly (Element | null)[];
  /** It holds the first page alone, which can't be left. */
  readonly isOnFirstPage: boolean;
  /** What is still on its way, in words. */
  readonly about: string | null;
  readonly onLeave: () => void;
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

const end = (ended: Pick<Hold, 'id'>) =>
  holds.setState((all) => all.filter(({ id }) => id !== ended.id), true);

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

let lastId = 0;

/**
 * Keeps all touches away from what is on top, and soon shows why, until the answer is called. `pause` is
 * for a button that waits so many milliseconds for further taps; `onLeave` hears that the user has gone
 * back meanwhile.
 */
export function showLoading({ pause = 0, onLeave = () => {} } = {}): () => void {
  const { shown: page, isFirst } = frontLayers.getState();
  const overlays = openedOverlays.getState();
  const hold: Hold = {
    id: ++lastId,
    since: Date.now() + pause,
    page,
    open: overlays.map(({ key }) => key),
    pause,
    button: pause > 0 ? lastButton : null,
    focused: [
      globalThis.document?.activeElement ?? null,
      ...overlays.map(({ opener }) => opener).toReversed(),
    ],
    isOnFirstPage: isFirst && !overlays.some(({ open, layer }) => open && layer === page),
    about: null,
    onLeave,
  };
  holds.setState((all) => [...all, hold], true);
  return () => end(hold);
}

/**
 * All that holds the page at this moment belongs to one tap, as nothing else could be tapped since.
 * Answers how to say that its request is late. What it holds can then be left, but stays as it was sent;
 * free are only the first page, as nobody can leave it, and whatever another tap `mayRepeat`. That in turn
 * answers whether the user reads it there.
 */
export function heldByTap({
  mayRepeat,
}: {
  readonly mayRepeat: boolean;
}): (about: string) => boolean {
  const held = holdsOnTop().map(({ id }) => id);
  const isMine = ({ id }: Hold) => held.includes(id);
  return (about) => {
    const change = (hold: Hold) => (mayRepeat || hold.isOnFirstPage ? [] : { ...hold, about });
    holds.setState((all) => all.flatMap((hold) => (isMine(hold) ? change(hold) : hold)), true);
    return holdsOnTop().some(isMine);
  };
}

let departures = 0;

type Tap = Pick<MouseEvent, 'clientX' | 'clientY'>;

function isOn(button: Element, { clientX, clientY }: Tap): boolean {
  const { left, right, top, bottom } = button.getBoundingClientRect();
  return clientX >= left && clientX <= right && clientY >= top && clientY <= bottom;
}

/** A tap on the cover may be meant for a button that waits for more of them. */
export function passTapOn(tap: Tap) {
  const isMeant = ({ button, since }: Hold) => button && Date.now() < since && isOn(button, tap);
  holdsOnTop().find(isMeant)?.button?.click();
}

/** The arrow, cross or tab that lies there: not every phone has a gesture for going back. */
export const wayOutAt = (tap: Tap): HTMLElement | undefined =>
  [...document.querySelectorAll<HTMLElement>('[data-way-out]')].findLast(
    (button) => isOn(button, tap) && !button.closest('[aria-hidden=true], [inert]'),
  );

/** Answers whether what is held may be left: the user has waited long enough, or it is free already. */
export function leaveHeld(): boolean {
  const held = holdsOnTop();
  const [first] = held;
  if (!first) return true;
  // What began first began with the tap.
  if (!held.some(({ since }) => Date.now() - since >= HELD_MS)) return false;
  // Who only goes a step back within the page stays at what he has sent from there.
  const isOnPage = !openedOverlays
    .getState()
    .some(({ open, layer }) => open && layer === first.page);
  if (!isOnPage || first.page.isEmpty) departures += 1;
  held.forEach(end);
  for (const { onLeave } of held) onLeave();
  return true;
}

/**
 * Answers later whether the user is still at what he is at now. The lock changes nothing of that, nor does
 * a step back within a page.
 */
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
 * Covers what is on top until the answer is there. Whoever has left it by then, if only by a step, gets
 * none: nothing opens over what he is at now. Sign-ins, which lead to other pages by themselves, take
 * `showLoading`.
 */
export async function whileLoading<T>(answer: Promise<T>): Promise<T> {
  const isHere = watchPlace();
  let hasLeft = false;
  const free = showLoading({
    onLeave() {
      hasLeft = true;
    },
  });
  await Promise.allSettled([answer]).finally(free);
  if (hasLeft || !isHere()) throw new HasLeft();
  return answer;
}
