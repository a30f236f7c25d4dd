import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import { readStored, writeStored } from '@/platform/storage';

/** Which price of a contract the page and its candles are about. */
export type PriceKind = 'latest' | 'mark';

const STORED = 'coin_detail_price_type';

/** The choice itself belongs to the account and is always read from the device. */
const changes = createStore(() => 0);

export const usePriceKind = (): PriceKind =>
  useStore(changes, () => (readStored(STORED) === 'mark' ? 'mark' : 'latest'));

export function choosePriceKind(kind: PriceKind) {
  writeStored(STORED, kind);
  changes.setState((count) => count + 1);
}
