import { useEffect, useEffectEvent, useRef } from 'react';
import { startIntervalTask } from '@/platform/ticks';

interface IntervalOptions {
  paused?: boolean;
  /** From 0 the action first runs at the next second, from 1 after a whole interval. */
  firstCounter?: number;
}

/**
 * Reloads and the like, every `interval` seconds while the screen is shown. Paused or covered, it
 * stops counting and goes on where it was.
 */
export function useIntervalTask(
  interval: number,
  action: () => void,
  { paused = false, firstCounter = 0 }: IntervalOptions = {},
) {
  const run = useEffectEvent(action);
  const counter = useRef(firstCounter);
  useEffect(() => {
    if (paused) return;
    const task = { interval, counter: counter.current, paused: false, action: () => run() };
    const stop = startIntervalTask(task);
    return () => {
      counter.current = task.counter;
      stop();
    };
  }, [interval, paused]);
}
