import { expect, test } from 'vitest';
import { HOUR } from '@/lib/dates';
import { type Activity, activityState } from './activities';
import type { RewardTask } from './fetchTasks';
import { taskState } from './tasks';

const NOW = Date.UTC(2026, 0, 10);

const task = (status: number, claimed: number | null, start = 0) =>
  ({ status, claimed, taskStartTime: String(start) }) as RewardTask;

test.each([
  [task(0, 0), 'open'],
  [task(1, 0), 'open'],
  [task(2, 0), 'toClaim'],
  [task(5, 0), 'toClaim'],
  [task(2, 1), 'claimed'],
  // Whether it has been paid isn't known: nobody is promised money.
  [task(2, null), 'claimed'],
  [task(3, 0, NOW + HOUR), 'toCome'],
  [task(3, 0, NOW - HOUR), 'open'],
  [task(4, 0), 'expired'],
])('%o is %s', (one, state) => expect(taskState(one, NOW)).toBe(state));

const activity = (details: Partial<Activity>): Activity => ({
  id: 7,
  acId: 'a b/1',
  activityType: '',
  title: '',
  activityStartTime: NOW - HOUR,
  activityEndTime: NOW + HOUR,
  status: null,
  ...details,
});

test('the times of an activity count where the exchange says nothing', () => {
  const states = [{}, { activityStartTime: NOW + 1 }, { activityEndTime: NOW }, { status: 3 }];
  expect(states.map((one) => activityState(activity(one), NOW))).toEqual([
    'running',
    'toCome',
    'over',
    'over',
  ]);
});
