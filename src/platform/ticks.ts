import { watchForeground } from './appLifecycle';
import { describeError, log } from './log';

const listeners = new Set<() => void>();
let timer: ReturnType<typeof setInterval> | undefined;
let stopWatching: (() => void) | null = null;

function notifyListeners() {
  for (const listener of listeners) {
    try {
      listener();
    } catch (error) {
      log.error(`Periodic task failed: ${describeError(error)}`);
    }
  }
}

function onForeground(foreground: boolean) {
  clearInterval(timer);
  if (!foreground) return;
  timer = setInterval(notifyListeners, 1000);
  // After a return from the background, all clocks on the screen are outdated. `stopWatching` is
  // null during the first call, which only reports the current state.
  if (stopWatching) notifyListeners();
}

/**
 * Calls the listener every second. All clocks, countdowns and regular reloads share one timer,
 * which runs only while there are listeners and the app is in the foreground. Returns the function
 * that removes the listener.
 */
export function onEverySecond(listener: () => void): () => void {
  const entry = () => listener();
  listeners.add(entry);
  stopWatching ??= watchForeground(onForeground);
  return () => {
    if (!listeners.delete(entry) || listeners.size > 0) return;
    clearInterval(timer);
    stopWatching?.();
    stopWatching = null;
  };
}

/**
 * The code that starts a task owns this object, and can pause the task at any time. The counter
 * then keeps its value.
 */
export interface IntervalTask {
  /** In seconds, at least 1. */
  readonly interval: number;
  /**
   * Seconds counted so far. The action runs whenever this is a multiple of `interval`. Starting
   * from 0, it runs in the next second.
   */
  counter: number;
  paused: boolean;
  readonly action: () => void;
}

/** Returns the function that stops the task. */
export function startIntervalTask(task: IntervalTask): () => void {
  if (!(task.interval >= 1))
    throw new RangeError(`Invalid interval of a periodic task: ${task.interval} seconds`);
  return onEverySecond(() => {
    if (task.paused) return;
    const due = task.counter % task.interval === 0;
    task.counter += 1;
    if (due) task.action();
  });
}
