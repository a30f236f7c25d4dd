/** Taps closer together are one burst: what is tapped, and what then comes up there, count them alike. */
export const DOUBLE_TAP_MS = 500;
/** How far from the first it may come down, in pixels. */
const REACH = 32;
/** A finger covers more than the button that it is meant for. */
const MARGIN = 8;

let last = { x: 0, y: 0 };

// Also loaded where there is no page.
globalThis.addEventListener?.(
  'pointerdown',
  ({ clientX, clientY }) => {
    last = { x: clientX, y: clientY };
  },
  { capture: true, passive: true },
);

const covers = new WeakSet<EventTarget>();

/** Whether it was one more tap at the same place. */
export const isCovered = ({ target }: Event): boolean => target !== null && covers.has(target);

/**
 * For a tap that puts something else where it was: a second one doesn't reach what then lies in its
 * place, nor do further ones, as long as they follow each other so quickly.
 */
export const coverLastTap = () => cover(new DOMRect(last.x, last.y), REACH);

/** For a button that goes by itself: a finger may just be coming down on it. */
export const coverPlaceOf = (button: Element) => cover(button.getBoundingClientRect(), MARGIN);

function cover({ left, top, width, height }: DOMRect, margin: number) {
  const cover = document.createElement('div');
  Object.assign(cover.style, {
    position: 'fixed',
    // Over sheets and dialogs, too.
    zIndex: '101',
    left: `${left - margin}px`,
    top: `${top - margin}px`,
    width: `${width + 2 * margin}px`,
    height: `${height + 2 * margin}px`,
  });
  covers.add(cover);
  document.body.append(cover);
  const uncover = () => cover.remove();
  let end = setTimeout(uncover, DOUBLE_TAP_MS);
  cover.addEventListener('pointerdown', () => {
    clearTimeout(end);
    end = setTimeout(uncover, DOUBLE_TAP_MS);
  });
  // A field that has just opened keeps the focus, and with it the keyboard.
  cover.addEventListener('mousedown', (event) => event.preventDefault());
}
