import { queryOptions } from '@tanstack/react-query';
import { CARD_API } from '@/data/cards';
import {
  lenientList,
  optionalRecord,
  ReadError,
  type Reader,
  record,
  strictDecimalOrZero,
  text,
} from '@/lib/read';
import { dataOrThrow, post } from '@/net/http';
import { cardRecordsKey } from '../records/filter';
import { readCardPayment } from '../records/payments';
import { readCardTopUp } from '../records/topUps';

export type StatementKind = 'payments' | 'topUps';

/** Values of `type` in requests. */
const TYPES: Readonly<Record<StatementKind, number>> = { payments: 1, topUps: 2 };

const readMonth: Reader<string> = (value) => {
  const month = text(value);
  if (!/^\d{4}-(0[1-9]|1[0-2])$/.test(month)) throw new ReadError('a month', value);
  return month;
};

const readMonthTotals = lenientList(
  record({ yearMonth: readMonth, totalAmount: strictDecimalOrZero }),
);

/** Start of the query keys of a statement. */
export const statementKey = (kind: StatementKind, cardNo: string) => [
  ...cardRecordsKey.queryKey,
  'statement',
  kind,
  cardNo,
];

/** Totals by month. Months without payments or top-ups are missing. */
export const monthTotalsQuery = (kind: StatementKind, cardNo: string) =>
  queryOptions({
    queryKey: [...statementKey(kind, cardNo), 'months'],
    staleTime: 0,
    queryFn: async ({ signal }) => {
      const body = { type: TYPES[kind], cardNo };
      const path = `${CARD_API}/user/card/queryMonthCount`;
      const totals = dataOrThrow(await post(path, { body, read: readMonthTotals, signal }), []);
      return new Map(totals.map(({ yearMonth, totalAmount }) => [yearMonth, totalAmount]));
    },
  });

/** The exchange may send no object for a month without records. */
const readLargest = optionalRecord({
  consumptionRecordVoList: lenientList((payment) => readCardPayment(payment)),
  rechargeRecordList: lenientList((topUp) => readCardTopUp(topUp)),
});

const MAX_RECORDS = 10;

/** Largest records of a month, in the exchange's order. */
export const largestRecordsQuery = (kind: StatementKind, cardNo: string, month: string) =>
  queryOptions({
    queryKey: [...statementKey(kind, cardNo), month],
    staleTime: 0,
    queryFn: async ({ signal }) => {
      const body = { type: TYPES[kind], cardNo, queryTime: month };
      const path = `${CARD_API}/user/card/reconciliationRecord`;
      const response = await post(path, { body, read: readLargest, signal });
      const { consumptionRecordVoList, rechargeRecordList } = dataOrThrow(response);
      return kind === 'payments'
        ? consumptionRecordVoList
            .slice(0, MAX_RECORDS)
            .map((payment) => ({ kind, payment }) as const)
        : rechargeRecordList.slice(0, MAX_RECORDS).map((topUp) => ({ kind, topUp }) as const);
    },
  });
