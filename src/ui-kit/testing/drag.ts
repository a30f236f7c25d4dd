import { cdp } from 'vitest/browser';

export interface Point {
  readonly x: number;
  readonly y: number;
}

/**
 * Converts a point in the test's frame to a point on the page around it, where the browser
 * dispatches input.
 */
function toPagePoint({ x, y }: Point): Point {
  const frame = window.frameElement;
  if (!frame) return { x, y };
  const box = frame.getBoundingClientRect();
  const scale = box.width / window.innerWidth;
  return { x: box.x + x * scale, y: box.y + y * scale };
}

/** Real timers, so that the finger keeps moving while a test uses fake ones. */
const { setTimeout: realSetTimeout, Date: RealDate } = globalThis;
const wait = (ms: number) => new Promise((done) => realSetTimeout(done, ms));

const STEP_MS = 10;

function beginTouch(exactTimestamps = false) {
  let timestamp = RealDate.now() / 1000;
  return {
    send: (type: 'touchStart' | 'touchMove' | 'touchEnd', touchPoints: readonly Point[]) =>
      cdp().send('Input.dispatchTouchEvent', {
        type,
        touchPoints: [...touchPoints],
        ...(exactTimestamps && { timestamp }),
      }),
    async waitFor(ms: number) {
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
 * Simulates a finger on the touchscreen: down at the first point, along the others, up at the
 * last.
 * - `pause`: milliseconds before the finger is lifted, for a slow drag instead of a fling
 * - `exactTimestamps`: gives the events the intended timestamps, otherwise a fling on a busy
 *   machine may look like a slow drag. The browser's own scrolling ignores them.
 */
export async function drag(points: readonly Point[], { pause = 0, exactTimestamps = false } = {}) {
  const finger = beginTouch(exactTimestamps);
  const [start, ...rest] = points;
  await finger.send('touchStart', start ? [toPagePoint(start)] : []);
  let previous = start;
  for (const point of rest) {
    for (let step = 1; previous && step <= 5; step += 1) {
      const fraction = step / 5;
      const x = previous.x + (point.x - previous.x) * fraction;
      const y = previous.y + (point.y - previous.y) * fraction;
      await finger.send('touchMove', [toPagePoint({ x, y })]);
      await finger.waitFor(STEP_MS);
    }
    previous = point;
  }
  await finger.waitFor(pause);
  await finger.send('touchEnd', []);
}

interface PinchMovement {
  readonly from: number;
  readonly to: number;
  readonly dx?: number;
}

/**
 * Simulates two fingers side by side around `middle`. The distance between them changes from `from`
 * to `to` pixels, and both also move `dx` pixels to the right.
 */
export async function pinch(middle: Point, { from, to, dx = 0 }: PinchMovement) {
  const fingers = beginTouch();
  const fingersAt = (fraction: number) =>
    [-0.5, 0.5].map((side, id) => {
      const x = middle.x + dx * fraction + side * (from + (to - from) * fraction);
      return { ...toPagePoint({ x, y: middle.y }), id };
    });
  await fingers.send('touchStart', fingersAt(0));
  for (let step = 1; step <= 10; step += 1) {
    await fingers.send('touchMove', fingersAt(step / 10));
    await fingers.waitFor(STEP_MS);
  }
  await fingers.send('touchEnd', []);
}
