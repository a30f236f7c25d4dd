import { useQuery } from '@tanstack/react-query';
import { useEffect } from 'react';
import { type Listed, useSymbol } from '@/data/markets';
import { useIsSignedIn } from '@/session';
import type { ChartController, TradeMark } from '@/ui-kit/chart';
import { tradeMarksQuery } from '../queries';

const NONE: readonly TradeMark[] = [];

/** Marks the user's own trades on the candles. Without them the chart is none the worse. */
export function useTradeMarks(chart: ChartController, listed: Listed) {
  const isSignedIn = useIsSignedIn();
  const isKnown = useSymbol(listed.market, listed.symbol) !== undefined;
  const { data } = useQuery({ ...tradeMarksQuery(listed), enabled: isSignedIn && isKnown });
  const marks = data ?? NONE;
  useEffect(() => chart.setTradeMarks(marks), [chart, marks]);
}
