import type { DateRange } from '@/lib/dates';
import {
  decimalOrNull,
  decimalZeroIfMissing,
  idOrEmpty,
  integerOrNull,
  keyInList,
  oneOf,
  orElse,
  record,
  textOrEmpty,
  textOrNull,
} from '@/lib/read';
import { futuresRecordsQuery } from './recordPages';

const readFields = record({
  id: idOrEmpty,
  contractOtherName: textOrEmpty,
  open: orElse(oneOf('OPEN', 'CLOSE'), null),
  side: orElse(oneOf('BUY', 'SELL'), null),
  /** "Maker" or "Taker", as the exchange sends it. */
  role: textOrNull,
  price: decimalOrNull,
  /** In contracts. */
  volume: decimalOrNull,
  multiplier: decimalOrNull,
  fee: decimalZeroIfMissing,
  ctime: integerOrNull,
});

/** Order, or a part of it, that was filled at one price. */
export interface FuturesFill extends ReturnType<typeof readFields> {
  readonly id: string;
}

/**
 * Two fills of an order can be identical. Without an ID, their place in the list tells them apart.
 */
export const readFill = (value: unknown, index: number): FuturesFill => {
  const fill = readFields(value);
  return { ...fill, id: keyInList(fill.id, index) };
};

/** Fills of a contract. Without `range`, of any time. */
export const futuresFillsQuery = (contractId: number, range: DateRange | null) =>
  futuresRecordsQuery<FuturesFill>({
    path: '/futures/api/order/his_trade_list',
    listField: 'tradeHisList',
    body: {
      contractId,
      ...(range && { beginTime: range.start.getTime(), endTime: range.end.getTime() }),
    },
    read: readFill,
    idOf: ({ id }) => id,
  });
