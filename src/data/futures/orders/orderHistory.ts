import { fetchFuturesRecords, findFuturesRecords, futuresRecordList } from '@/data/futures/records';
import { integerOrFlag, integerOrNull, orElse, type Reader, record } from '@/lib/read';
import { readEndedFuturesOrder } from './FuturesOrder';
import { type FuturesTriggerOrder, readEndedTriggerOrder } from './FuturesTriggerOrder';

/** Undefined for all contracts. */
type ContractId = number | undefined;

const ofContract = (contractId: ContractId) => (contractId === undefined ? {} : { contractId });

const idOf = ({ id }: { readonly id: string }) => id;

const endedOrders = (contractId: ContractId) => ({
  path: '/futures/api/order/history_order_list',
  list: 'orderList',
  body: ofContract(contractId),
  read: readEndedFuturesOrder,
  idOf,
});

/** Limit and market orders that have ended, the newest first. */
export const orderHistory = (contractId?: ContractId) => futuresRecordList(endedOrders(contractId));

/** The latest of one contract, for who looks for one. Throws where the exchange doesn't tell. */
export const fetchEndedOrders = (contractId: number) =>
  fetchFuturesRecords(endedOrders(contractId));

interface Ended {
  readonly id: string;
  readonly ctime: number | null;
  /** When it ended, in milliseconds. */
  readonly mtime: number | null;
}

/**
 * Those with these ids, the oldest of which was made at that moment. Few have waited for so long that they stand
 * behind the latest; one that isn't written down yet would have all pages read each time.
 */
async function findEnded<Item extends Ended>(
  records: Parameters<typeof fetchFuturesRecords<Item>>[0],
  ids: readonly string[],
  made: number,
): Promise<readonly Item[]> {
  if (ids.length === 0) return [];
  const latest = await fetchFuturesRecords(records);
  const found = latest.filter(({ id }) => ids.includes(id));
  const last = latest.at(-1);
  const mayStandBehind = last && (last.mtime || last.ctime || made) >= made;
  return found.length < ids.length && mayStandBehind ? findFuturesRecords(records, ids) : found;
}

export const findEndedOrders = (contractId: ContractId, ids: readonly string[], made: number) =>
  findEnded(endedOrders(contractId), ids, made);

export const TriggerStatus = {
  valid: 0,
  expired: 1,
  triggered: 2,
  failed: 3,
  cancelled: 4,
} as const;

/** A planned order or a target that no longer waits. */
export interface EndedTriggerOrder extends FuturesTriggerOrder {
  /** One of `TriggerStatus`. */
  readonly status: number | null;
  /** Why it was cancelled, by the exchange's number. */
  readonly memo: number | null;
  /** When it ended, in milliseconds. */
  readonly mtime: number | null;
}

const readEnding = record({ status: integerOrNull, memo: integerOrNull, mtime: integerOrNull });

/** These records leave out what open orders always say: a part of a position, a callback in percent. */
const readUnsaid = record({
  isBatch: orElse(integerOrFlag, null),
  trailCallbackType: integerOrNull,
});

const readEnded: Reader<EndedTriggerOrder> = (value) => {
  const { isBatch, trailCallbackType } = readUnsaid(value);
  return {
    ...readEndedTriggerOrder(value),
    ...readEnding(value),
    isBatch: isBatch !== 0,
    trailCallbackType: trailCallbackType === 0 ? 'distance' : 'ratio',
  };
};

const KINDS = { targets: '1,2,6', plans: '3,4' } as const;

const endedTriggers = (triggerTypes: string, contractId: ContractId) => ({
  path: '/futures/api/order/history_trigger_order_list',
  list: 'trigOrderList',
  body: { ...ofContract(contractId), triggerTypes },
  read: readEnded,
  idOf,
});

export const triggerOrderHistory = (kind: keyof typeof KINDS, contractId?: ContractId) =>
  futuresRecordList(endedTriggers(KINDS[kind], contractId));

/** Like `fetchEndedOrders`, of all kinds. */
export const fetchEndedTriggers = (contractId: number) =>
  fetchFuturesRecords(endedTriggers(Object.values(KINDS).join(), contractId));

export const findEndedTriggers = (contractId: ContractId, ids: readonly string[], made: number) =>
  findEnded(endedTriggers(Object.values(KINDS).join(), contractId), ids, made);
