import { useEffect, useEffectEvent, useRef } from 'react';
import { startIntervalTask } from '@/platform/ticks';

interface IntervalOptions {
  paused?: boolean;
  /** Whether the action first runs after a full interval, instead of at the next second. */
  waitsFirst?: boolean;
}

/**
 * Runs `action` every `interval` seconds while the component is visible. While it is paused or its
 * page is covered, the counter stops; afterwards it continues from the same value.
 */
export function useIntervalTask(
  interval: number,
  action: () => void,
  { paused = false, waitsFirst = false }: IntervalOptions = {},
) {
  const run = useEffectEvent(action);
  const counter = useRef(waitsFirst ? 1 : 0);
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
