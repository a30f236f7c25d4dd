import { withinTime } from '@/lib/withinTime';
import type { Listed } from '../MarketType';
import type { FullTicker } from './Ticker';
import { liveLastPrice, watchTicker } from './useTicker';

const PATIENCE_MS = 1000;

/**
 * The last price as it stands now, for code outside views: the next that comes, or where it doesn't move the
 * live one that is known. Empty without any.
 */
export async function nextLastPrice(listed: Listed): Promise<string> {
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
  await withinTime(next, PATIENCE_MS).catch(() => {});
  stop();
  return liveLastPrice(known);
}
