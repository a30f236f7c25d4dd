import { onEverySecond } from './secondTick';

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
