import { cdp } from 'vitest/browser';

export interface Point {
  readonly x: number;
  readonly y: number;
}

/**
 * Converts a point in the test's frame to a point on the page around it, where the browser
 * dispatches input.
 */
function onPage({ x, y }: Point): Point {
  const frame = window.frameElement;
  if (!frame) return { x, y };
  const box = frame.getBoundingClientRect();
  const scale = box.width / window.innerWidth;
  return { x: box.x + x * scale, y: box.y + y * scale };
}

/** Real timers, so that the finger keeps moving while a test uses fake ones. */
const { setTimeout: later, Date: Clock } = globalThis;
const wait = (ms: number) => new Promise((done) => later(done, ms));

const STEP_MS = 10;

function beginTouch(keepsTime = false) {
  let timestamp = Clock.now() / 1000;
  return {
    send: (type: 'touchStart' | 'touchMove' | 'touchEnd', touchPoints: readonly Point[]) =>
      cdp().send('Input.dispatchTouchEvent', {
        type,
        touchPoints: [...touchPoints],
        ...(keepsTime && { timestamp }),
      }),
    async pass(ms: number) {
      timestamp += ms / 1000;
      await wait(ms);
    },
  };
}

/** Returns the centre of an element, shifted by `dx` and `dy` pixels. */
export function centrePointOf(element: Element, dx = 0, dy = 0): Point {
  const box = element.getBoundingClientRect();
  return { x: box.x + box.width / 2 + dx, y: box.y + box.height / 2 + dy };
}

/**
 * Simulates a finger on the touchscreen: down at the first point, along the others, up at the last.
 * - `pause`: milliseconds before the finger is lifted, for a slow drag instead of a fling
 * - `keepsTime`: gives the events the intended timestamps, otherwise a fling on a busy machine may
 *   look like a slow drag. The browser's own scrolling ignores them.
 */
export async function drag(points: readonly Point[], { pause = 0, keepsTime = false } = {}) {
  const finger = beginTouch(keepsTime);
  const [start, ...rest] = points;
  await finger.send('touchStart', start ? [onPage(start)] : []);
  let last = start;
  for (const point of rest) {
    for (let step = 1; last && step <= 5; step += 1) {
      const part = step / 5;
      const x = last.x + (point.x - last.x) * part;
      const y = last.y + (point.y - last.y) * part;
      await finger.send('touchMove', [onPage({ x, y })]);
      await finger.pass(STEP_MS);
    }
    last = point;
  }
  await finger.pass(pause);
  await finger.send('touchEnd', []);
}

/**
 * Simulates two fingers side by side that move apart or together, from a distance of `from` to `to`
 * pixels. Both also move `along` pixels to the right.
 */
export async function pinch(middle: Point, from: number, to: number, along = 0) {
  const fingers = beginTouch();
  const placesAt = (part: number) =>
    [-0.5, 0.5].map((side, id) => {
      const x = middle.x + along * part + side * (from + (to - from) * part);
      return { ...onPage({ x, y: middle.y }), id };
    });
  await fingers.send('touchStart', placesAt(0));
  for (let step = 1; step <= 10; step += 1) {
    await fingers.send('touchMove', placesAt(step / 10));
    await fingers.pass(STEP_MS);
  }
  await fingers.send('touchEnd', []);
}
