/** Taps closer together are one burst: what is tapped, and what then comes up there, count them alike. */
export const DOUBLE_TAP_MS = 500;
/** How far from the first it may come down, in pixels. */
const REACH = 32;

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
export function coverLastTap() {
  const cover = document.createElement('div');
  Object.assign(cover.style, {
    position: 'fixed',
    // Over sheets and dialogs, too.
    zIndex: '101',
    left: `${last.x - REACH}px`,
    top: `${last.y - REACH}px`,
    width: `${2 * REACH}px`,
    height: `${2 * REACH}px`,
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
