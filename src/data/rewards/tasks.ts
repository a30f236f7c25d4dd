import { queryOptions } from '@tanstack/react-query';
import type { Action } from '@/data/sending';
import { parseDateTime } from '@/lib/dates';
import { anything, sentId } from '@/lib/read';
import { findClaimedReward } from './claimedReward.lookUp';
import { fetchTasks, type RewardTask, type TaskKind } from './fetchTasks';

/** For `invalidateQueries`, after a reward has been paid. */
export const taskLists = { queryKey: ['rewardTasks'] };

export const tasksQuery = (kind: TaskKind) =>
  queryOptions({
    queryKey: [...taskLists.queryKey, kind],
    staleTime: 0,
    queryFn: ({ signal }) => fetchTasks(kind, signal),
  });

/** Null for a time that can't be read. */
export function taskTime(text: string): number | null {
  const time = /^\d+$/.test(text) ? Number(text) : parseDateTime(text);
  return time > 0 ? time : null;
}

export type TaskState = 'open' | 'toCome' | 'toClaim' | 'claimed' | 'expired';

const STATUS = { completed: 2, notYetStarted: 3, expired: 4, waitReward: 5 };

export function taskState(task: RewardTask, now: number): TaskState {
  const { status, claimed } = task;
  if (status === STATUS.completed) return claimed === false ? 'toClaim' : 'claimed';
  if (status === STATUS.waitReward) return claimed ? 'claimed' : 'toClaim';
  if (status === STATUS.expired) return 'expired';
  if (status !== STATUS.notYetStarted) return 'open';
  const start = taskTime(task.taskStartTime);
  return start !== null && now >= start ? 'open' : 'toCome';
}

/** By this `useIsSending` tells that a task's reward is being claimed; others don't wait for that. */
export const rewardKey = (taskId: string) => `reward ${taskId}`;

/** Takes what a finished task brings, once. */
export const claimReward = (
  { id, taskSubType, taskName: shown }: RewardTask,
  kind: TaskKind,
): Action<unknown> => ({
  key: rewardKey(id),
  path: '/benefit/task/claim',
  body: { id: sentId(id), taskSubType },
  read: anything,
  find: findClaimedReward({ id, kind, shown }),
});
