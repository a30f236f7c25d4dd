/**
 * Taps with a shorter pause between them count as one double tap, both for the tapped button and
 * for whatever appears in its place.
 */
export const DOUBLE_TAP_MS = 500;
/** Maximum distance of the second tap from the first, in pixels. */
const REACH_PX = 32;
/** In pixels. A finger often lands slightly beside the button. */
const MARGIN_PX = 8;

let lastTap = { x: 0, y: 0 };

// `addEventListener` is missing in Node.js, where some tests load this module.
globalThis.addEventListener?.(
  'pointerdown',
  ({ clientX, clientY }) => {
    lastTap = { x: clientX, y: clientY };
  },
  { capture: true, passive: true },
);

const covers = new WeakSet<EventTarget>();

/**
 * Returns whether a cover has caught this event, which makes it a further tap at the same place.
 */
export const isBlockedTap = ({ target }: Event): boolean => target !== null && covers.has(target);

/**
 * Call this when a tap puts something else under the finger, such as a dialog. An invisible cover
 * catches further taps at the same place until there has been none for `DOUBLE_TAP_MS`.
 */
export const blockDoubleTap = () => placeCover(new DOMRect(lastTap.x, lastTap.y), REACH_PX);

/**
 * Covers the place of a button that appears or disappears automatically, as the user may be about
 * to tap there.
 */
export const blockTapsAt = (button: Element) =>
  placeCover(button.getBoundingClientRect(), MARGIN_PX);

function placeCover({ left, top, width, height }: DOMRect, margin: number) {
  const cover = document.createElement('div');
  Object.assign(cover.style, {
    position: 'fixed',
    // Above sheets and dialogs.
    zIndex: '101',
    left: `${left - margin}px`,
    top: `${top - margin}px`,
    width: `${width + 2 * margin}px`,
    height: `${height + 2 * margin}px`,
  });
  covers.add(cover);
  document.body.append(cover);
  const uncover = () => cover.remove();
  let timer = setTimeout(uncover, DOUBLE_TAP_MS);
  cover.addEventListener('pointerdown', () => {
    clearTimeout(timer);
    timer = setTimeout(uncover, DOUBLE_TAP_MS);
  });
  // Keeps the focus, and with it the keyboard, in a field that has just opened.
  cover.addEventListener('mousedown', (event) => event.preventDefault());
}
