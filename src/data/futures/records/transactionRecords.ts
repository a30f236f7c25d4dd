import { fetchRecords, pagedRecordsQuery, type RecordSource } from '@/data/paging';
import { type DateRange, lastMonths } from '@/lib/dates';
import {
  decimalOrNull,
  integerOrNull,
  keyInList,
  ReadError,
  record,
  textOrEmpty,
  textOrNull,
} from '@/lib/read';
import { serverDate } from '@/net/http';

/**
 * Kinds of transactions of the futures account, each with its code in requests and the key of its
 * text.
 */
const KINDS = {
  all: [null, 'assets_all'],
  transferIn: [1, 'assets_rollIn'],
  transferOut: [2, 'assets_rollOut'],
  fundingFee: [5, 'assets_fundingFee'],
  openingFee: [6, 'assets_openPositionFee'],
  closeFee: [7, 'assets_closePositionFee'],
  closeProfitAndLoss: [13, 'assets_closePnl'],
} as const;

export type FuturesTransactionKind = keyof typeof KINDS;
export const FUTURES_TRANSACTION_KINDS = Object.keys(KINDS) as readonly FuturesTransactionKind[];
export const futuresTransactionTextKey = (kind: FuturesTransactionKind): string => KINDS[kind][1];

const readFields = record({
  id: textOrNull,
  /** Negative if the money has left the account. */
  amount: decimalOrNull,
  timeMillis: integerOrNull,
  /** Name of the kind of transaction, as the exchange sends it. */
  type: textOrEmpty,
  symbol: textOrEmpty,
  typeCode: integerOrNull,
});

/** Transaction of the futures account. */
export interface FuturesTransaction extends ReturnType<typeof readFields> {
  readonly id: string;
}

/** Two transactions can be identical. Without an ID, their place in the list tells them apart. */
const readTransaction = (value: unknown, index: number): FuturesTransaction => {
  const transaction = readFields(value);
  const { id, timeMillis, amount } = transaction;
  if (timeMillis === null && amount === null)
    throw new ReadError('a transaction with a time or an amount', value);
  return { ...transaction, id: keyInList(id, index) };
};

export interface FuturesTransactionFilter extends DateRange {
  readonly kind: FuturesTransactionKind;
  /** Margin coin. Empty for all coins. */
  readonly coin: string;
}

/** Returns the default filter: all transactions in USDT of the last two months. */
export const defaultTransactionFilter = (): FuturesTransactionFilter => ({
  kind: 'all',
  coin: 'USDT',
  ...lastMonths(2, serverDate()),
});

/** Transactions to fetch. Null and "" mean that there is no restriction. */
export interface FuturesTransactionRequest {
  readonly code: number | null;
  readonly coin: string;
  readonly range: DateRange | null;
}

const requestOf = ({
  kind,
  coin,
  ...range
}: FuturesTransactionFilter): FuturesTransactionRequest => ({
  code: KINDS[kind][0],
  coin,
  range,
});

const transactionSource = ({
  code,
  coin,
  range,
}: FuturesTransactionRequest): RecordSource<FuturesTransaction> => ({
  path: '/futures/api/record/get_transaction_list_v2',
  request: ({ page, size }) => ({
    body: {
      page,
      limit: size,
      ...(range && { beginTime: range.start.getTime(), endTime: range.end.getTime() }),
      ...(code !== null && { sceneCode: code }),
      ...(coin && { symbol: coin }),
    },
  }),
  listField: 'transactions',
  countField: 'count',
  isCountOfPage: true,
  read: readTransaction,
});

/** Fetches the latest transactions, to look for a particular one. */
export const fetchFuturesTransactions = async (filter: FuturesTransactionFilter) =>
  (await fetchRecords(transactionSource(requestOf(filter)))).items;

/** Transactions for `usePagedList`. */
export const transactionsByCodeQuery = (request: FuturesTransactionRequest) =>
  pagedRecordsQuery({
    queryKey: ['futuresFunds', request],
    idOf: ({ id }) => id,
    ...transactionSource(request),
  });

export const futuresTransactionsQuery = (filter: FuturesTransactionFilter) =>
  transactionsByCodeQuery(requestOf(filter));
