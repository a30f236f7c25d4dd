import { queryOptions } from '@tanstack/react-query';
import type { Action } from '@/data/sending';
import { parseDateTime } from '@/lib/dates';
import {
  anything,
  decimalOrNull,
  flag,
  integer,
  integerOrNull,
  lenientList,
  orElse,
  record,
  textOrEmpty,
} from '@/lib/read';
import { dataOrThrow, get } from '@/net/http';

const readTask = record({
  id: integer,
  taskSubType: integerOrNull,
  taskName: textOrEmpty,
  currentThreshold: decimalOrNull,
  threshold: decimalOrNull,
  /** "COUPON_TRIAL_FUNDS", "CRYPTO_CURRENCY" … */
  rewardItemType: textOrEmpty,
  rewardAmount: decimalOrNull,
  /** In milliseconds, or a date. */
  taskStartTime: textOrEmpty,
  taskEndTime: textOrEmpty,
  status: orElse(integer, 0),
  /** 1, or true, once the reward has been paid. */
  claimed: (value: unknown) => (value === true ? 1 : integerOrNull(value)),
  isNewTask: orElse(flag, null),
});

/** Something to do for a reward, under the exchange's own names. */
export type RewardTask = ReturnType<typeof readTask>;

export type TaskKind = 'daily' | 'limited';
const KIND_CODES: Readonly<Record<TaskKind, number>> = { daily: 1, limited: 2 };

/** For `invalidateQueries`, after a reward has been paid. */
export const taskLists = { queryKey: ['rewardTasks'] };

const readTasks = lenientList(readTask);

async function fetchTasks(kind: TaskKind, signal?: AbortSignal): Promise<readonly RewardTask[]> {
  const query = { type: KIND_CODES[kind], taskType: 'futures' };
  return dataOrThrow(await get('/benefit/task/list', { query, read: readTasks, signal }), []);
}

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
  if (status === STATUS.completed || status === STATUS.waitReward) {
    return claimed === 0 ? 'toClaim' : 'claimed';
  }
  if (status === STATUS.expired) return 'expired';
  if (status !== STATUS.notYetStarted) return 'open';
  const start = taskTime(task.taskStartTime);
  return start !== null && now >= start ? 'open' : 'toCome';
}

/** Takes what a finished task brings, once. */
export const claimReward = ({ id, taskSubType }: RewardTask, kind: TaskKind): Action<unknown> => ({
  key: 'rewardTask',
  path: '/benefit/task/claim',
  body: { id, taskSubType },
  read: anything,
  find: async () => (await fetchTasks(kind)).some((task) => task.id === id && task.claimed === 1),
});
