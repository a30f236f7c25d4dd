import {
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

const readTasks = lenientList(readTask);

export async function fetchTasks(
  kind: TaskKind,
  signal?: AbortSignal,
): Promise<readonly RewardTask[]> {
  const query = { type: KIND_CODES[kind], taskType: 'futures' };
  return dataOrThrow(await get('/benefit/task/list', { query, read: readTasks, signal }), []);
}
