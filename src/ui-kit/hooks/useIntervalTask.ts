import { useEffect, useEffectEvent, useRef } from 'react';
import { startIntervalTask } from '@/platform/ticks';

interface IntervalOptions {
  paused?: boolean;
  /** With 0, the action first runs at the next second; with 1, after a full interval. */
  firstCounter?: number;
}

/**
 * Runs `action` every `interval` seconds while the component is visible. While it is paused or its
 * page is covered, the counter stops; afterwards it continues from the same value.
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
