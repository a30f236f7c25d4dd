import { type QueryClient, useQuery, useQueryClient } from '@tanstack/react-query';
import { useEffect } from 'react';
import { positionList } from '@/data/futures/account';
import { type Listed, useSymbol } from '@/data/markets';
import { followSpotAccount } from '@/data/spot';
import { spotPrivateStream } from '@/net/streams';
import { useIsSignedIn } from '@/session';
import type { ChartController, TradeMark } from '@/ui-kit/chart';
import { tradeMarksQuery } from '../queries';

const NONE: readonly TradeMark[] = [];
/** One order is several messages, and its record comes a little after them. */
const PAUSE_MS = 500;

const heldOf = (symbol: string) =>
  positionList
    .get()
    ?.filter((position) => position.symbol === symbol)
    .map(({ id, positionVolume }) => `${id} ${positionVolume}`)
    .join();

/** Calls `onTrade` after each trade of the user, and now and then without one. */
function followTrades(
  { market, symbol }: Listed,
  client: QueryClient,
  onTrade: () => void,
): () => void {
  if (market === 'spot') {
    // An order that is filled at once never changes the list of those that wait.
    const stops = [followSpotAccount(client), spotPrivateStream.subscribe('order', onTrade)];
    return () => {
      for (const stop of stops) stop();
    };
  }
  // A futures order that is filled at once is never among those that wait: positions tell of it.
  let held = heldOf(symbol);
  return positionList.follow(() => {
    const before = held;
    held = heldOf(symbol);
    if (before !== held) onTrade();
  });
}

/** The user's own trades, to be marked on the candles. Without them a chart is none the worse. */
export function useTradeMarks({ market, symbol }: Listed): readonly TradeMark[] {
  const isSignedIn = useIsSignedIn();
  const isKnown = useSymbol(market, symbol) !== undefined;
  const isWanted = isSignedIn && isKnown;
  const { data } = useQuery({ ...tradeMarksQuery({ market, symbol }), enabled: isWanted });

  const client = useQueryClient();
  useEffect(() => {
    if (!isWanted) return;
    const { queryKey } = tradeMarksQuery({ market, symbol });
    let timer: ReturnType<typeof setTimeout> | undefined;
    const stop = followTrades({ market, symbol }, client, () => {
      clearTimeout(timer);
      timer = setTimeout(() => client.invalidateQueries({ queryKey }), PAUSE_MS);
    });
    return () => {
      stop();
      clearTimeout(timer);
    };
  }, [client, market, symbol, isWanted]);
  return data ?? NONE;
}

/** Marks them on a chart of the app's own, and new ones as they come. */
export function useMarkedTrades(chart: ChartController, listed: Listed) {
  const marks = useTradeMarks(listed);
  useEffect(() => chart.setTradeMarks(marks), [chart, marks]);
}
