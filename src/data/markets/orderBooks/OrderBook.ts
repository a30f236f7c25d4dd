import { decimalText, type Reader, record } from '@/lib/read';

/** Price and quantity, as sent: a contract's quantity counts contracts. */
export type OrderBookLevel = readonly [price: string, quantity: string];

/** All that can be seen of a book, merged to one price step. The best price of each side comes first. */
export interface OrderBook {
  readonly asks: readonly OrderBookLevel[];
  readonly bids: readonly OrderBookLevel[];
}

function readLevel(value: unknown): OrderBookLevel[] {
  try {
    const [price, quantity] = value as unknown[];
    return [[decimalText(price), decimalText(quantity)]];
  } catch {
    // A price of 0 in its place would be the best offer of all.
    return [];
  }
}

const readSide: Reader<OrderBookLevel[]> = (value) => (value as unknown[]).flatMap(readLevel);

export const readOrderBook = record<OrderBook>({ asks: readSide, bids: readSide });
