import { flushSync } from 'react-dom';

/** Time per frame for changes by `renderInOwnTask`. Further ones wait for the next frame. */
const BUDGET_MS = 8;

const spent = { frame: -1, ms: 0 };

function hasTimeLeft(): boolean {
  const frame = Number(document.timeline.currentTime);
  if (spent.frame !== frame) Object.assign(spent, { frame, ms: 0 });
  return spent.ms < BUDGET_MS;
}

/**
 * Runs a state change that is slow to render in a task of its own. Otherwise React would render it
 * together with the next price update, and delay both. A fast phone renders several such changes
 * per frame, a slow one only one. Returns the function that cancels the change.
 */
export function renderInOwnTask(change: () => void): () => void {
  let frame = 0;
  let task = 0;
  const render = () => {
    const start = performance.now();
    flushSync(change);
    spent.ms += performance.now() - start;
  };
  const schedule = () => {
    task = window.setTimeout(render);
  };
  if (hasTimeLeft()) schedule();
  else frame = requestAnimationFrame(schedule);
  return () => {
    cancelAnimationFrame(frame);
    clearTimeout(task);
  };
}
