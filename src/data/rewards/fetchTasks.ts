import {
  decimalZeroIfMissing,
  flag,
  idOrEmpty,
  integer,
  integerOrNull,
  lenientList,
  orElse,
  record,
  textOrEmpty,
} from '@/lib/read';
import { dataOrThrow, get } from '@/net/http';

const readTask = record({
  /** Empty for some tasks. Their rewards can't be claimed. */
  id: idOrEmpty,
  taskSubType: integerOrNull,
  taskName: textOrEmpty,
  currentThreshold: decimalZeroIfMissing,
  threshold: decimalZeroIfMissing,
  /** Such as "COUPON_TRIAL_FUNDS" or "CRYPTO_CURRENCY". */
  rewardItemType: textOrEmpty,
  rewardAmount: decimalZeroIfMissing,
  /** Milliseconds, or a formatted date. */
  taskStartTime: textOrEmpty,
  taskEndTime: textOrEmpty,
  status: orElse(integer, 0),
  /** Whether the reward has been paid. Null if the exchange doesn't say. */
  claimed: orElse(flag, null),
});

/** Task that earns a reward, with the exchange's own field names. */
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
