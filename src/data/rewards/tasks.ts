/*
 * Loads the reward tasks of one kind, derives a state from each, and builds the action that claims
 * a reward. `taskState` gets the current time from its caller, so a task can turn from upcoming to
 * open without being loaded again. The claim carries a look-up that reads the same task list.
 */
import { queryOptions } from '@tanstack/react-query';
import type { Action } from '@/data/sending';
import { parseDateTime } from '@/lib/dates';
import { anything, toNumericId } from '@/lib/read';
import { claimedRewardLookUp } from './claimedReward.lookUp';
import { fetchTasks, type RewardTask, type TaskKind } from './fetchTasks';

/** For `invalidateQueries`, after a reward was paid. */
export const taskQueryFilters = { queryKey: ['rewardTasks'] };

export const tasksQuery = (kind: TaskKind) =>
  queryOptions({
    queryKey: [...taskQueryFilters.queryKey, kind],
    staleTime: 0,
    queryFn: ({ signal }) => fetchTasks(kind, signal),
  });

/** Returns milliseconds, or null if the time is missing or unreadable. */
export function parseTaskTime(text: string): number | null {
  const time = /^\d+$/.test(text) ? Number(text) : parseDateTime(text);
  // The comparison also turns 0 and NaN into null.
  return time > 0 ? time : null;
}

export type TaskState = 'open' | 'upcoming' | 'toClaim' | 'claimed' | 'expired';

const STATUS = { completed: 2, notYetStarted: 3, expired: 4, waitReward: 5 };

export function taskState(task: RewardTask, now: number): TaskState {
  const { status, claimed } = task;
  // A null `claimed` counts as claimed here, but as still to claim for status 5 below.
  if (status === STATUS.completed) return claimed === false ? 'toClaim' : 'claimed';
  if (status === STATUS.waitReward) return claimed ? 'claimed' : 'toClaim';
  if (status === STATUS.expired) return 'expired';
  // Statuses without a name above, such as 0 and 1, count as open.
  if (status !== STATUS.notYetStarted) return 'open';
  const start = parseTaskTime(task.taskStartTime);
  // Without a readable start the task stays upcoming.
  return start !== null && now >= start ? 'open' : 'upcoming';
}

/**
 * Key for `useIsSending` while this task's reward is being claimed. Other rewards can be claimed in
 * parallel.
 */
export const rewardActionKey = (taskId: string) => `reward ${taskId}`;

export const claimRewardAction = (
  { id, taskSubType, taskName: shown }: RewardTask,
  kind: TaskKind,
): Action<unknown> => ({
  key: rewardActionKey(id),
  path: '/benefit/task/claim',
  body: { id: toNumericId(id), taskSubType },
  read: anything,
  lookUp: claimedRewardLookUp({ id, kind, shown }),
});
