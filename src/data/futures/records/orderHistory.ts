import {
  type FuturesOrder,
  type FuturesTriggerOrder,
  readFuturesOrder,
  readFuturesTriggerOrder,
} from '@/data/futures/orders';
import { integerOrNull, type Reader, record } from '@/lib/read';
import { futuresRecordList } from './recordPages';

/** Undefined for all contracts. */
type ContractId = number | undefined;

const ofContract = (contractId: ContractId) => (contractId === undefined ? {} : { contractId });

/** Limit and market orders that have ended, the newest first. */
export const orderHistory = (contractId?: ContractId) =>
  futuresRecordList<FuturesOrder>({
    path: '/futures/api/order/history_order_list',
    list: 'orderList',
    body: ofContract(contractId),
    read: readFuturesOrder,
    idOf: ({ id }) => id,
  });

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
const readUnsaid = record({ isBatch: integerOrNull, trailCallbackType: integerOrNull });

const readEnded: Reader<EndedTriggerOrder> = (value) => {
  const { isBatch, trailCallbackType } = readUnsaid(value);
  return {
    ...readFuturesTriggerOrder(value),
    ...readEnding(value),
    isBatch: isBatch !== 0,
    trailCallbackType: trailCallbackType === 0 ? 'distance' : 'ratio',
  };
};

const KINDS = { targets: '1,2,6', plans: '3,4' } as const;

export const triggerOrderHistory = (kind: keyof typeof KINDS, contractId?: ContractId) =>
  futuresRecordList<EndedTriggerOrder>({
    path: '/futures/api/order/history_trigger_order_list',
    list: 'trigOrderList',
    body: { ...ofContract(contractId), triggerTypes: KINDS[kind] },
    read: readEnded,
    idOf: ({ id }) => id,
  });
