import {
  fetchFuturesRecords,
  findFuturesRecords,
  futuresRecordsQuery,
} from '@/data/futures/records';
import { integerOrFlag, integerOrNull, orElse, type Reader, record } from '@/lib/read';
import { readEndedFuturesOrder } from './FuturesOrder';
import { type FuturesTriggerOrder, readEndedTriggerOrder } from './FuturesTriggerOrder';

/** Undefined for all contracts. */
type ContractId = number | undefined;

const contractFilter = (contractId: ContractId) => (contractId === undefined ? {} : { contractId });

const idOf = ({ id }: { readonly id: string }) => id;

const endedOrderSource = (contractId: ContractId) => ({
  path: '/futures/api/order/history_order_list',
  listField: 'orderList',
  body: contractFilter(contractId),
  read: readEndedFuturesOrder,
  idOf,
});

/** Limit and market orders that have ended, newest first. */
export const futuresOrderHistoryQuery = (contractId?: ContractId) =>
  futuresRecordsQuery(endedOrderSource(contractId));

/** Fetches the latest orders of a contract that have ended. Throws if that fails. */
export const fetchEndedOrders = (contractId: number) =>
  fetchFuturesRecords(endedOrderSource(contractId));

interface Ended {
  readonly id: string;
  readonly ctime: number | null;
  /** Time of the end, in milliseconds. */
  readonly mtime: number | null;
}

/**
 * Finds ended orders by their IDs. The latest records nearly always contain them. Older records are
 * searched only if the latest ones don't go back to `oldestPlacedAt`, the time at which the oldest
 * of the orders was placed. Otherwise, an order that isn't recorded yet would cause many pages to
 * be loaded each time.
 */
async function findEnded<Item extends Ended>(
  source: Parameters<typeof fetchFuturesRecords<Item>>[0],
  ids: readonly string[],
  oldestPlacedAt: number,
): Promise<readonly Item[]> {
  if (ids.length === 0) return [];
  const latest = await fetchFuturesRecords(source);
  const found = latest.filter(({ id }) => ids.includes(id));
  const oldestLoaded = latest.at(-1);
  const mayBeOlder =
    oldestLoaded && (oldestLoaded.mtime || oldestLoaded.ctime || oldestPlacedAt) >= oldestPlacedAt;
  return found.length < ids.length && mayBeOlder ? findFuturesRecords(source, ids) : found;
}

export const findEndedOrders = (
  contractId: ContractId,
  ids: readonly string[],
  oldestPlacedAt: number,
) => findEnded(endedOrderSource(contractId), ids, oldestPlacedAt);

export const TriggerStatus = {
  waiting: 0,
  expired: 1,
  triggered: 2,
  failed: 3,
  cancelled: 4,
} as const;

/** Planned order or target that is no longer open. */
export interface EndedTriggerOrder extends FuturesTriggerOrder {
  /** One of `TriggerStatus`. */
  readonly status: number | null;
  /** Code for the reason of the cancellation. */
  readonly memo: number | null;
  /** Time of the end, in milliseconds. */
  readonly mtime: number | null;
}

const readEnding = record({ status: integerOrNull, memo: integerOrNull, mtime: integerOrNull });

/**
 * Unlike open orders, these records may lack both fields. Then the target is for a part of the
 * position, and the callback is a ratio.
 */
const readOptionalFields = record({
  isBatch: orElse(integerOrFlag, null),
  trailCallbackType: integerOrNull,
});

const readEnded: Reader<EndedTriggerOrder> = (value) => {
  const { isBatch, trailCallbackType } = readOptionalFields(value);
  return {
    ...readEndedTriggerOrder(value),
    ...readEnding(value),
    isBatch: isBatch !== 0,
    trailCallbackType: trailCallbackType === 0 ? 'distance' : 'ratio',
  };
};

/** Values of `TriggerKind`, as requests contain them. */
const TRIGGER_TYPES = { targets: '1,2,6', plans: '3,4' } as const;

const endedTriggerOrderSource = (triggerTypes: string, contractId: ContractId) => ({
  path: '/futures/api/order/history_trigger_order_list',
  listField: 'trigOrderList',
  body: { ...contractFilter(contractId), triggerTypes },
  read: readEnded,
  idOf,
});

export const triggerOrderHistoryQuery = (
  kind: keyof typeof TRIGGER_TYPES,
  contractId?: ContractId,
) => futuresRecordsQuery(endedTriggerOrderSource(TRIGGER_TYPES[kind], contractId));

/** Like `fetchEndedOrders`, but for trigger orders of all kinds. */
export const fetchEndedTriggerOrders = (contractId: number) =>
  fetchFuturesRecords(endedTriggerOrderSource(Object.values(TRIGGER_TYPES).join(), contractId));

export const findEndedTriggerOrders = (
  contractId: ContractId,
  ids: readonly string[],
  oldestPlacedAt: number,
) =>
  findEnded(
    endedTriggerOrderSource(Object.values(TRIGGER_TYPES).join(), contractId),
    ids,
    oldestPlacedAt,
  );
