import { cdp } from 'vitest/browser';

export interface Point {
  readonly x: number;
  readonly y: number;
}

/** Tests run in a frame of the page that the browser's own input goes to. */
function onPage({ x, y }: Point): Point {
  const frame = window.frameElement;
  if (!frame) return { x, y };
  const box = frame.getBoundingClientRect();
  const scale = box.width / window.innerWidth;
  return { x: box.x + x * scale, y: box.y + y * scale };
}

/** The finger moves on while a test holds the clock. */
const { setTimeout: later } = globalThis;
const wait = (ms: number) => new Promise((done) => later(done, ms));

/** The middle of an element, moved by some pixels. */
export function at(element: Element, dx = 0, dy = 0): Point {
  const box = element.getBoundingClientRect();
  return { x: box.x + box.width / 2 + dx, y: box.y + box.height / 2 + dy };
}

/**
 * A real finger on the screen: down at the first point, past the others, up at the last.
 * `pause` before it lifts makes it a slow drag instead of a fling.
 */
export async function drag(points: readonly Point[], { pause = 0 } = {}) {
  const session = cdp();
  const send = (type: 'touchStart' | 'touchMove' | 'touchEnd', point?: Point) =>
    session.send('Input.dispatchTouchEvent', { type, touchPoints: point ? [onPage(point)] : [] });
  const [start, ...rest] = points;
  await send('touchStart', start);
  let last = start;
  for (const point of rest) {
    for (let step = 1; last && step <= 5; step += 1) {
      const part = step / 5;
      await send('touchMove', {
        x: last.x + (point.x - last.x) * part,
        y: last.y + (point.y - last.y) * part,
      });
      await wait(10);
    }
    last = point;
  }
  await wait(pause);
  await send('touchEnd');
}

/** Two fingers that come down side by side and move apart or together, or both `along` to the right. */
export async function pinch(middle: Point, from: number, to: number, along = 0) {
  const session = cdp();
  const touch = (type: 'touchStart' | 'touchMove', part: number) =>
    session.send('Input.dispatchTouchEvent', {
      type,
      touchPoints: [-0.5, 0.5].map((side, id) => {
        const x = middle.x + along * part + side * (from + (to - from) * part);
        return { ...onPage({ x, y: middle.y }), id };
      }),
    });
  await touch('touchStart', 0);
  for (let step = 1; step <= 10; step += 1) {
    await touch('touchMove', step / 10);
    await wait(10);
  }
  await session.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
}
