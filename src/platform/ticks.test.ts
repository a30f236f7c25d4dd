import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { log } from './log';
import { type IntervalTask, onEverySecond, startIntervalTask } from './ticks';

const page = Object.assign(new EventTarget(), { hidden: false });

function setPageVisible(visible: boolean) {
  page.hidden = !visible;
  page.dispatchEvent(new Event('visibilitychange'));
}

beforeEach(() => {
  vi.useFakeTimers();
  vi.stubGlobal('document', page);
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

/** Returns the seconds, counted from 1, in which the task's action ran. */
function runTimesOf(task: Partial<IntervalTask>, seconds: number): number[] {
  const ran: number[] = [];
  let second = 0;
  const stop = startIntervalTask({
    interval: 3,
    counter: 0,
    paused: false,
    action: () => ran.push(second),
    ...task,
  });
  for (second = 1; second <= seconds; second++) vi.advanceTimersByTime(1000);
  stop();
  return ran;
}

test('runs a task whenever its counter is a multiple of the interval', () => {
  expect(runTimesOf({}, 9)).toEqual([1, 4, 7]);
  expect(runTimesOf({ counter: 1 }, 9)).toEqual([3, 6, 9]);
  expect(runTimesOf({ paused: true }, 9)).toEqual([]);
  expect(() => runTimesOf({ interval: 0 }, 1)).toThrow(RangeError);
});

test('continues a paused task with the counter that it had', () => {
  const action = vi.fn();
  const task = { interval: 3, counter: 0, paused: false, action };
  const stop = startIntervalTask(task);
  vi.advanceTimersByTime(2000);
  task.paused = true;
  vi.advanceTimersByTime(10_000);
  task.paused = false;
  vi.advanceTimersByTime(1000);
  expect(action).toHaveBeenCalledTimes(1);
  vi.advanceTimersByTime(1000);
  expect(action).toHaveBeenCalledTimes(2);
  stop();
});

test('uses one timer for all listeners, and none without listeners', () => {
  const stops = [onEverySecond(() => {}), onEverySecond(() => {})];
  expect(vi.getTimerCount()).toBe(1);
  for (const stop of [...stops, ...stops]) stop();
  expect(vi.getTimerCount()).toBe(0);
});

test('stops in the background, and notifies all listeners immediately on return', () => {
  const listener = vi.fn();
  const stop = onEverySecond(listener);
  setPageVisible(false);
  vi.advanceTimersByTime(60_000);
  expect(listener).not.toHaveBeenCalled();
  setPageVisible(true);
  expect(listener).toHaveBeenCalledTimes(1);
  vi.advanceTimersByTime(1000);
  expect(listener).toHaveBeenCalledTimes(2);
  stop();
});

test('still notifies the other listeners if one of them throws', () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const listener = vi.fn();
  const stops = [
    onEverySecond(() => {
      throw new Error('broken clock');
    }),
    onEverySecond(listener),
  ];
  vi.advanceTimersByTime(2000);
  expect(listener).toHaveBeenCalledTimes(2);
  expect(log.recent().at(-1)?.text).toContain('broken clock');
  for (const stop of stops) stop();
});
