/*
 * Checks which states reward tasks and activities are given at the fixed time `NOW`. `task` and
 * `activity` build the input, so that a case names only the values that decide its state. No
 * request is sent, and the real clock plays no part.
 */
import { expect, test } from 'vitest';
import { HOUR } from '@/lib/dates';
import { type Activity, activityState } from './activities';
import type { RewardTask } from './fetchTasks';
import { taskState } from './tasks';

const NOW = Date.UTC(2026, 0, 10);

/**
 * The cast hides the missing fields. `taskState` reads only these three.
 */
const task = (status: number, claimed: boolean | null, start = 0) =>
  ({ status, claimed, taskStartTime: String(start) }) as RewardTask;

test.each([
  [task(0, false), 'open'],
  [task(1, false), 'open'],
  [task(2, false), 'toClaim'],
  [task(5, false), 'toClaim'],
  [task(2, true), 'claimed'],
  // Unknown whether the reward has been paid. Offer it only if the status says that it is waiting
  // (5).
  [task(2, null), 'claimed'],
  [task(5, null), 'toClaim'],
  [task(3, false, NOW + HOUR), 'upcoming'],
  [task(3, false, NOW - HOUR), 'open'],
  [task(4, false), 'expired'],
])('returns the state of the reward task %o: %s', (rewardTask, state) =>
  expect(taskState(rewardTask, NOW)).toBe(state),
);

const activity = (details: Partial<Activity>): Activity => ({
  id: '7',
  acId: 'a b/1',
  activityType: '',
  title: '',
  activityStartTime: NOW - HOUR,
  activityEndTime: NOW + HOUR,
  status: null,
  ...details,
});

test('derives the state of an activity from its times if the exchange sends none', () => {
  // An end equal to `NOW` is already over, and status 3 outweighs times that would give "running".
  const states = [{}, { activityStartTime: NOW + 1 }, { activityEndTime: NOW }, { status: 3 }];
  expect(states.map((details) => activityState(activity(details), NOW))).toEqual([
    'running',
    'upcoming',
    'over',
    'over',
  ]);
});
