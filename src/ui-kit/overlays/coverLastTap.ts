/** Within this time a second tap belongs to the first. */
export const DOUBLE_TAP = 400;
/** How far from the first it may come down, in pixels. */
const REACH = 32;

let last = { x: 0, y: 0, at: Number.NEGATIVE_INFINITY };

window.addEventListener(
  'pointerdown',
  ({ clientX, clientY, timeStamp }) => {
    last = { x: clientX, y: clientY, at: timeStamp };
  },
  { capture: true, passive: true },
);

/** For a tap that takes away what it was on: a second one doesn't reach what then lies in its place. */
export function coverLastTap() {
  const left = last.at + DOUBLE_TAP - performance.now();
  if (left <= 0) return;
  const cover = document.createElement('div');
  Object.assign(cover.style, {
    position: 'fixed',
    zIndex: '1',
    left: `${last.x - REACH}px`,
    top: `${last.y - REACH}px`,
    width: `${2 * REACH}px`,
    height: `${2 * REACH}px`,
  });
  document.body.append(cover);
  setTimeout(() => cover.remove(), left);
}
