import type { DateRange } from '@/lib/dates';
import {
  decimalOrNull,
  decimalOrZero,
  idOrEmpty,
  integerOrNull,
  keyInList,
  oneOf,
  orElse,
  record,
  textOrEmpty,
  textOrNull,
} from '@/lib/read';
import { futuresRecordList } from './recordPages';

const readFields = record({
  id: idOrEmpty,
  contractOtherName: textOrEmpty,
  open: orElse(oneOf('OPEN', 'CLOSE'), null),
  side: orElse(oneOf('BUY', 'SELL'), null),
  /** Who waited and who came, in the exchange's words. */
  role: textOrNull,
  price: decimalOrNull,
  /** In contracts. */
  volume: decimalOrNull,
  multiplier: decimalOrNull,
  fee: decimalOrZero,
  ctime: integerOrNull,
});

/** One order, or a part of it, traded at one price. */
export interface FuturesFill extends ReturnType<typeof readFields> {
  readonly id: string;
}

/** Two parts of an order can look alike, at the same moment: without an id each goes by its place. */
export const readFill = (value: unknown, place: number): FuturesFill => {
  const fill = readFields(value);
  return { ...fill, id: keyInList(fill.id, place) };
};

/** What has been traded of a contract, at any time or between these two. */
export const futuresFills = (contractId: number, range: DateRange | null) =>
  futuresRecordList<FuturesFill>({
    path: '/futures/api/order/his_trade_list',
    list: 'tradeHisList',
    body: {
      contractId,
      ...(range && { beginTime: range.start.getTime(), endTime: range.end.getTime() }),
    },
    read: readFill,
    idOf: ({ id }) => id,
  });
