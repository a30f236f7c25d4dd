import { integer, record } from '@/lib/read';
import { serverNowMs } from '@/net/http';
import { futuresPublicStream, type StreamFrame, spotPublicStream } from '@/net/streams';
import { watchForeground } from '@/platform/appLifecycle';
import { onEverySecond } from '@/platform/ticks';
import { MARKET_TYPES, type MarketType } from './MarketType';
import { reloadSymbols, restoreSymbols } from './symbols/loadSymbols';
import { symbolTables } from './symbols/symbolTables';

/** An answer that can't be read is a large one: it isn't fetched every few seconds for long. */
const FIRST_RETRY = 3000;
const LONGEST_RETRY = 60_000;
/** After a launch the exchange takes a moment to say what is new about the symbol. */
const LAUNCH_DELAY = 500;
/** Limits and switches may have changed while the app was away for longer than this. */
const SHORT_ABSENCE = 10 * 60_000;

const readCounts = record({ spot_count: integer, futures_count: integer });

/**
 * Shows the symbols of the last run, asks for today's until they have come, and keeps them in step
 * with what the exchange lists. Answers how to stop.
 */
export function startMarkets(): () => void {
  let stopped = false;
  const load = (market: MarketType) => void loadUntilDone(market, () => stopped);
  for (const market of MARKET_TYPES) void restoreSymbols(market);
  MARKET_TYPES.forEach(load);
  const ends = [followCounts(load), followLaunches(load), followReturns(load)];
  return () => {
    stopped = true;
    for (const end of ends) end();
  };
}

type Load = (market: MarketType) => void;

async function loadUntilDone(market: MarketType, stopped: () => boolean) {
  let delay = FIRST_RETRY;
  while (!stopped() && !(await reloadSymbols(market))) {
    await new Promise((resolve) => setTimeout(resolve, delay));
    delay = Math.min(delay * 2, LONGEST_RETRY);
  }
}

/** The exchange tells how many symbols it lists; another number than ours means that ours are old. */
function followCounts(load: Load): () => void {
  const asked: Partial<Record<MarketType, number>> = {};
  const compare = (market: MarketType, count: number) => {
    // What it counts may differ from what it lists: one look for each number is enough.
    if (count === symbolTables[market].getState().bySymbol.size || count === asked[market]) return;
    asked[market] = count;
    load(market);
  };
  const onSpot = ({ tick }: StreamFrame) => compare('spot', readCounts(tick).spot_count);
  const onFutures = ({ tick }: StreamFrame) => compare('future', readCounts(tick).futures_count);

  let ends: (() => void)[] = [];
  const leave = () => {
    for (const end of ends) end();
    ends = [];
  };
  const stopWatching = watchForeground((foreground) => {
    leave();
    if (!foreground) return;
    ends = [
      spotPublicStream.subscribe('config_symbol_count', onSpot),
      futuresPublicStream.subscribe('config_symbol_count', onFutures),
    ];
  });
  return () => {
    stopWatching();
    leave();
  };
}

function followLaunches(load: Load): () => void {
  let last = serverNowMs();
  return onEverySecond(() => {
    const now = serverNowMs();
    for (const market of MARKET_TYPES) {
      const symbols = [...symbolTables[market].getState().bySymbol.values()];
      const isLaunch = symbols.some(({ openTime }) => openTime > last && openTime <= now);
      if (isLaunch) setTimeout(() => load(market), LAUNCH_DELAY);
    }
    last = now;
  });
}

function followReturns(load: Load): () => void {
  let leftAt = Number.POSITIVE_INFINITY;
  return watchForeground((foreground) => {
    if (!foreground) leftAt = Date.now();
    else if (Date.now() - leftAt > SHORT_ABSENCE) MARKET_TYPES.forEach(load);
  });
}
