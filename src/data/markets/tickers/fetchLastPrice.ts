import { withTimeout } from '@/lib/withTimeout';
import type { SymbolRef } from '../MarketType';
import type { FullTicker } from './Ticker';
import { liveLastPrice, watchTicker } from './useTicker';

const PATIENCE_MS = 1000;

/**
 * Returns the current last price, for code outside React. Waits up to a second for the next price,
 * and otherwise returns the latest live one. Empty if there is none.
 */
export async function fetchLastPrice(listed: SymbolRef): Promise<string> {
  let stop = () => {};
  let known: FullTicker | undefined;
  const next = new Promise<void>((resolve) => {
    let isNew = false;
    stop = watchTicker(listed, (ticker) => {
      known = ticker;
      if (isNew && ticker?.isLive) resolve();
      isNew = true;
    });
  });
  await withTimeout(next, PATIENCE_MS).catch(() => {});
  stop();
  return liveLastPrice(known);
}
