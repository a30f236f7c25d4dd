import { pagedQuery, readPage } from '@/data/paging';
import { type DateRange, formatDate, parseDateTime } from '@/lib/dates';
import { formatDecimalMinMax } from '@/lib/numbers';
import {
  anything,
  decimalText,
  flag,
  integer,
  list,
  oneOf,
  optional,
  orElse,
  record,
  textForm,
} from '@/lib/read';
import { dataOrThrow, post } from '@/net/http';
import { l10nTranslate } from '@/texts';
import type { Transaction, TransactionDetails } from '@/views/records';

/** What can happen to the earn account: its code, and the key of its name. */
const KINDS = {
  all: ['ALL', 'assets_transferAll'],
  subscribe: ['SUBSCRIBE', 'assets_transactionTypeSubscribe'],
  principalAndInterestRepay: [
    'PRINCIPAL_AND_INTEREST_REPAY',
    'assets_transactionTypePrincipalAndInterestRepay',
  ],
  principalRepay: ['PRINCIPAL_REPAY', 'assets_transactionTypePrincipalRepay'],
  interestRepay: ['INTEREST_REPAY', 'assets_transactionTypeInterestRepay'],
} as const;

type EarnKind = keyof typeof KINDS;
export const EARN_KINDS = Object.keys(KINDS) as readonly EarnKind[];
export const earnKindLabel = (kind: EarnKind): string => KINDS[kind][1];

const note = optional(textForm, '');

const readTransaction = record({
  id: note,
  /** In the exchange's own form; the device reads it as a local time where it names no zone. */
  createTime: note,
  coin: note,
  amount: decimalText,
  /** Whether it has come into the account. */
  income: optional(flag, false),
  status: orElse(oneOf('PENDING', 'SUCCESS', 'FAILED'), null),
  transactionTypeDesc: note,
  productType: orElse(oneOf('FLEXIBLE', 'FIXED'), null),
  productName: note,
  remark: note,
});

type EarnTransaction = ReturnType<typeof readTransaction>;

const readAnswer = record({
  records: optional(list(anything), []),
  total: optional(integer, 0),
});

export interface EarnFilter extends DateRange {
  readonly kind: EarnKind;
  /** Empty for all coins. */
  readonly coin: string;
}

const SIZE = 10;

/** For `usePagedList`, the latest first. */
export const earnTransactionList = (filter: EarnFilter) =>
  pagedQuery({
    queryKey: ['earnTransactions', filter],
    firstPage: 1,
    idOf: ({ id }: EarnTransaction) => id,
    staleTime: 0,
    async load(page, signal) {
      const { kind, coin, start, end } = filter;
      const body = {
        type: KINDS[kind][0],
        current: page,
        size: SIZE,
        startTime: start.toISOString(),
        endTime: end.toISOString(),
        ...(coin && { symbol: coin }),
      };
      const path = '/api/earn/position/user-transaction-history';
      const { records, total } = dataOrThrow(await post(path, { body, read: readAnswer, signal }));
      return readPage(records, readTransaction, { page, size: SIZE, total });
    },
  });

const STATUSES = {
  PENDING: ['pending', 'assets_recordsRechargeInProgress'],
  SUCCESS: ['completed', 'assets_recordsRechargeSuccess'],
  FAILED: ['paidFailed', 'assets_consumeRecordStatusFailed'],
} as const;

const PRODUCTS = { FLEXIBLE: 'assets_flexible', FIXED: 'assets_locked' } as const;

const amountText = (amount: string) => formatDecimalMinMax(amount, 8, 2, 'truncate');

export function earnTransaction(sent: EarnTransaction): Transaction {
  const [status, statusText] = sent.status ? STATUSES[sent.status] : ['pending' as const, ''];
  return {
    coin: sent.coin,
    amount: `${sent.income ? '+' : '-'} ${amountText(sent.amount)}`,
    time: formatDate(parseDateTime(sent.createTime)),
    type: sent.transactionTypeDesc,
    status,
    statusText: statusText && l10nTranslate(statusText),
  };
}

export function earnDetails(sent: EarnTransaction): TransactionDetails {
  const { coin, amount, time, type, status, statusText } = earnTransaction(sent);
  const { productType } = sent;
  return {
    status: status ?? 'completed',
    statusText,
    amount,
    coin,
    rows: [
      { title: 'assets_coin', value: coin, isCoin: true },
      { title: 'assets_transferAmount', value: amountText(sent.amount), isAmount: true },
      { title: 'assets_type', value: type },
      {
        title: 'assets_detailProductType',
        value: productType ? l10nTranslate(PRODUCTS[productType]) : '',
      },
      { title: 'assets_detailProductName', value: sent.productName },
      { title: 'common_remark', value: sent.remark },
      { title: 'assets_time', value: time },
    ],
  };
}
