import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useEffect } from 'react';
import { type Listed, useSymbol } from '@/data/markets';
import { futuresPrivateStream, spotPrivateStream } from '@/net/streams';
import { useIsSignedIn } from '@/session';
import type { ChartController, TradeMark } from '@/ui-kit/chart';
import { tradeMarksQuery } from '../queries';

const NONE: readonly TradeMark[] = [];
/** One order is several messages, and its record comes a little after them. */
const PAUSE_MS = 500;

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
    const stream = market === 'spot' ? spotPrivateStream : futuresPrivateStream;
    const stop = stream.subscribe('order', () => {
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
