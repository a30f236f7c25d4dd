import { type QueryClient, useQuery, useQueryClient } from '@tanstack/react-query';
import { useEffect } from 'react';
import { positionList } from '@/data/futures/account';
import { type SymbolRef, useSymbol } from '@/data/markets';
import { followSpotAccount } from '@/data/spot';
import { spotPrivateStream } from '@/net/streams';
import { useIsSignedIn } from '@/session';
import type { ChartController, TradeMark } from '@/ui-kit/chart';
import { tradeMarksQuery } from '../queries';

const NONE: readonly TradeMark[] = [];
/** Waits for all messages about an order, and for its record, which is available a little later. */
const RELOAD_DELAY_MS = 500;

const positionVolumesOf = (symbol: string) =>
  positionList
    .get()
    ?.filter((position) => position.symbol === symbol)
    .map(({ id, positionVolume }) => `${id} ${positionVolume}`)
    .join();

/** Calls `onTrade` after each trade of the user, and occasionally without one. */
function followTrades(
  { market, symbol }: SymbolRef,
  client: QueryClient,
  onTrade: () => void,
): () => void {
  if (market === 'spot') {
    // Listens to the stream, because orders that are filled immediately never appear in the list of
    // open orders.
    const stops = [followSpotAccount(client), spotPrivateStream.subscribe('order', onTrade)];
    return () => {
      for (const stop of stops) stop();
    };
  }
  // Watches the positions, because futures orders that are filled immediately never appear in the
  // list of open orders.
  let volumes = positionVolumesOf(symbol);
  return positionList.follow(() => {
    const before = volumes;
    volumes = positionVolumesOf(symbol);
    if (before !== volumes) onTrade();
  });
}

/** Returns the user's own trades, to mark them on the candles. Empty if they can't be loaded. */
export function useTradeMarks({ market, symbol }: SymbolRef): readonly TradeMark[] {
  const isSignedIn = useIsSignedIn();
  const isSymbolLoaded = useSymbol(market, symbol) !== undefined;
  const isEnabled = isSignedIn && isSymbolLoaded;
  const { data } = useQuery({ ...tradeMarksQuery({ market, symbol }), enabled: isEnabled });

  const client = useQueryClient();
  useEffect(() => {
    if (!isEnabled) return;
    const { queryKey } = tradeMarksQuery({ market, symbol });
    let timer: ReturnType<typeof setTimeout> | undefined;
    const stop = followTrades({ market, symbol }, client, () => {
      clearTimeout(timer);
      timer = setTimeout(() => client.invalidateQueries({ queryKey }), RELOAD_DELAY_MS);
    });
    return () => {
      stop();
      clearTimeout(timer);
    };
  }, [client, market, symbol, isEnabled]);
  return data ?? NONE;
}

/** Marks the user's trades on the basic chart, including new ones. */
export function useShowTradeMarks(chart: ChartController, symbolRef: SymbolRef) {
  const marks = useTradeMarks(symbolRef);
  useEffect(() => chart.setTradeMarks(marks), [chart, marks]);
}
