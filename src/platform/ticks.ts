import { watchForeground } from './appLifecycle';
import { errorText, log } from './log';

const listeners = new Set<() => void>();
let timer: ReturnType<typeof setInterval> | undefined;
let stopWatching: (() => void) | null = null;

function beat() {
  for (const listener of listeners) {
    try {
      listener();
    } catch (error) {
      log.error(`second tick: ${errorText(error)}`);
    }
  }
}

function onForeground(foreground: boolean) {
  clearInterval(timer);
  if (!foreground) return;
  timer = setInterval(beat, 1000);
  // Back from the background every clock on screen is behind.
  if (stopWatching) beat();
}

/**
 * The one timer behind clocks, countdowns and regular reloads. It runs only while somebody
 * listens and the app is in front. Answers how to stop listening.
 */
export function onEverySecond(listener: () => void): () => void {
  const own = () => listener();
  listeners.add(own);
  stopWatching ??= watchForeground(onForeground);
  return () => {
    if (!listeners.delete(own) || listeners.size > 0) return;
    clearInterval(timer);
    stopWatching?.();
    stopWatching = null;
  };
}

/** Belongs to whoever starts it, who may pause it at any time; the counter survives that. */
export interface IntervalTask {
  /** In seconds, at least 1. */
  readonly interval: number;
  /** From 0 the action runs at the next second and then every `interval` seconds. */
  counter: number;
  paused: boolean;
  readonly action: () => void;
}

/** Answers how to stop it. */
export function startIntervalTask(task: IntervalTask): () => void {
  if (!(task.interval >= 1)) throw new RangeError(`interval of ${task.interval} seconds`);
  return onEverySecond(() => {
    if (task.paused) return;
    const due = task.counter % task.interval === 0;
    task.counter += 1;
    if (due) task.action();
  });
}
