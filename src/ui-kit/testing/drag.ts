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

/** The middle of an element, moved by some pixels. */
export function at(element: Element, dx = 0, dy = 0): Point {
  const box = element.getBoundingClientRect();
  return { x: box.x + box.width / 2 + dx, y: box.y + box.height / 2 + dy };
}

/**
 * A real finger on the screen: down at the first point, past the others, up at the last.
 * `pause` before it lifts makes it a slow drag instead of a fling. Where `keepsTime`, its events tell the
 * time that it means to take: on a busy machine it would come to rest between two steps. What the browser
 * scrolls by itself goes by the clock.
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

/** Two fingers that come down side by side and move apart or together, or both `along` to the right. */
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
