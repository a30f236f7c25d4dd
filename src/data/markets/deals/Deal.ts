import { decimalText, integer, list, record, text } from '@/lib/read';

/** Something that was traded. */
export interface Deal {
  /** Tells apart what the exchange doesn't number: for keys of rows. */
  readonly id: number;
  /** In milliseconds. */
  readonly time: number;
  readonly isBuy: boolean;
  readonly price: string;
  /** As sent: a contract's quantity counts contracts. */
  readonly quantity: string;
}

const readDeals = list(record({ id: integer, side: text, price: decimalText, vol: decimalText }));

let lastId = 0;

/** The newest comes first, so it gets the highest id. */
export function readDealList(tick: unknown): Deal[] {
  const records = readDeals(tick ?? []);
  lastId += records.length;
  return records.map(({ id: seconds, side, price, vol }, index) => ({
    id: lastId - index,
    time: seconds * 1000,
    isBuy: side.toLowerCase() === 'buy',
    price,
    quantity: vol,
  }));
}
