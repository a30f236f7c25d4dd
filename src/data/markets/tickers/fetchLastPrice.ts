import { withTimeout } from '@/lib/withTimeout';
import type { SymbolRef } from '../MarketType';
import type { FullTicker } from './Ticker';
import { liveLastPrice, watchTicker } from './useTicker';

const TIMEOUT_MS = 1000;

/**
 * Returns the current last price, for code outside React. Waits up to a second for the next price,
 * and otherwise returns the latest live one. Empty if there is none.
 */
export async function fetchLastPrice(symbolRef: SymbolRef): Promise<string> {
  let stop = () => {};
  let latest: FullTicker | undefined;
  const next = new Promise<void>((resolve) => {
    // The listener is first called with the known ticker, and then with each update.
    let isUpdate = false;
    stop = watchTicker(symbolRef, (ticker) => {
      latest = ticker;
      if (isUpdate && ticker?.isLive) resolve();
      isUpdate = true;
    });
  });
  await withTimeout(next, TIMEOUT_MS).catch(() => {});
  stop();
  return liveLastPrice(latest);
}
