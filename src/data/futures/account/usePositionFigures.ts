import { type MarketSymbol, usePricesSince, useSymbol, useSymbolTable } from '@/data/markets';
import { tryParseDecimal } from '@/lib/decimal';
import {
  crossMarginRatio,
  type Figure,
  isolatedMarginRatio,
  returnOnMargin,
  sumOf,
  unrealisedProfit,
} from '@/lib/futures';
import { type FuturesPosition, holdingOf } from './FuturesPosition';
import { useFuturesPositions } from './positions';
import { usePnlPriceBasis } from './profitPrice';
import { useFuturesMoney } from './useFuturesMoney';

/**
 * The newest prices that are known. While a contract's own channel is away that is the last one it told,
 * unless the position came later, with its own.
 */
function useNewestPrices(
  positions: readonly FuturesPosition[],
  name: 'signPrice' | 'close',
): readonly Figure[] {
  const newer = usePricesSince(positions, name);
  return positions.map(({ indexPrice }, place) => tryParseDecimal(newer[place] || indexPrice));
}

export const useMarkPrice = (position: FuturesPosition): Figure =>
  useNewestPrices([position], 'signPrice')[0] ?? null;

/** At the price that the user chose to count profits by. */
const useProfitPrices = (positions: readonly FuturesPosition[]) =>
  useNewestPrices(positions, usePnlPriceBasis() === 'mark' ? 'signPrice' : 'close');

function profitAt(
  price: Figure,
  position: FuturesPosition,
  contract: MarketSymbol<'future'> | undefined,
) {
  // One that isn't listed any more has nothing to count with but what was sent.
  if (!contract) {
    const { unRealizedAmount, returnRate } = position;
    return { profit: tryParseDecimal(unRealizedAmount), share: tryParseDecimal(returnRate) };
  }
  const holding = holdingOf(position, contract);
  const profit = unrealisedProfit(holding, price);
  return { profit, share: returnOnMargin(profit, holding.margin) };
}

/** What the position would bring now, and its share of the margin, at the price that the user chose. */
export function usePositionProfit(position: FuturesPosition) {
  const [price = null] = useProfitPrices([position]);
  const contract = useSymbol('future', position.symbol);
  return profitAt(price, position, contract);
}

/** What all of them would bring together; null without any, or while a part isn't known. */
export function useTotalProfit(positions: readonly FuturesPosition[]): Figure {
  const contracts = useSymbolTable('future', ({ bySymbol }) => bySymbol);
  const prices = useProfitPrices(positions);
  if (positions.length === 0) return null;
  const profits = positions.map(
    (one, place) => profitAt(prices[place] ?? null, one, contracts.get(one.symbol)).profit,
  );
  return sumOf(profits, (profit) => profit);
}

/** What the positions of one margin coin stand on: the user's own futures account, or that of a copy. */
export interface MarginAccount {
  /** The account's `accountNormal`: what isn't the margin of isolated positions. */
  readonly balance: Figure;
  readonly positions: readonly FuturesPosition[];
}

export function useOwnMarginAccount(marginCoin: string): MarginAccount {
  const positions = useFuturesPositions() ?? [];
  const money = useFuturesMoney(marginCoin);
  return {
    balance: money('accountNormal'),
    positions: positions.filter((one) => one.marginCoin === marginCoin),
  };
}

/** At 1 the position is liquidated. Cross positions of an account have one ratio, whatever their contracts. */
export function useMarginRatio(
  position: FuturesPosition,
  { balance, positions }: MarginAccount,
): Figure {
  // Without a mode it counts as isolated: then it is measured by its own margin.
  const isIsolated = position.positionType !== 'cross';
  const contracts = useSymbolTable('future', ({ bySymbol }) => bySymbol);
  const together = isIsolated
    ? [position]
    : positions.filter(({ positionType }) => positionType === 'cross');
  const prices = useNewestPrices(together, 'signPrice');
  const holdings = together.map((one, place) => ({
    ...holdingOf(one, contracts.get(one.symbol)),
    contractId: one.contractId,
    markPrice: prices[place] ?? null,
  }));
  if (!isIsolated) return crossMarginRatio(balance, holdings);
  const [holding] = holdings;
  return holding ? isolatedMarginRatio(holding, holding.markPrice) : null;
}
