import { flushSync } from 'react-dom';

/** So long may the changes between two frames take; the rest waits for the next one. */
const BUDGET_MS = 8;

const spent = { frame: -1, ms: 0 };

function hasTimeLeft(): boolean {
  const frame = Number(document.timeline.currentTime);
  if (spent.frame !== frame) Object.assign(spent, { frame, ms: 0 });
  return spent.ms < BUDGET_MS;
}

/**
 * Makes a change of the view that takes long, in a task of its own: left to itself, React would draw
 * it together with the next price and hold up both. A fast phone makes many of them before the next
 * frame, a slow one in every frame one. Answers how to call it off.
 */
export function drawSoon(change: () => void): () => void {
  let frame = 0;
  let task = 0;
  const draw = () => {
    const start = performance.now();
    flushSync(change);
    spent.ms += performance.now() - start;
  };
  const wait = () => {
    task = window.setTimeout(draw);
  };
  if (hasTimeLeft()) wait();
  else frame = requestAnimationFrame(wait);
  return () => {
    cancelAnimationFrame(frame);
    clearTimeout(task);
  };
}
