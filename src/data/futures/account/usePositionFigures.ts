import { type MarketSymbol, useNewerPrices, useSymbol, useSymbolTable } from '@/data/markets';
import { tryParseDecimal } from '@/lib/decimal';
import {
  crossMarginRatio,
  isolatedMarginRatio,
  type NullableDecimal,
  returnOnMargin,
  sumOf,
  unrealisedProfit,
} from '@/lib/futures';
import { type FuturesPosition, holdingOf } from './FuturesPosition';
import { usePnlPriceBasis } from './pnlPriceBasis';
import { useFuturesPositions } from './positions';
import { useFuturesMoney } from './useFuturesMoney';

/**
 * Returns the newest known price for each position. While the contract's price channel is
 * disconnected, this is its last price, or the price sent with the position if that is newer.
 * `name` is `signPrice` for the mark price, or `close` for the last traded price.
 */
function useNewestPrices(
  positions: readonly FuturesPosition[],
  name: 'signPrice' | 'close',
): readonly NullableDecimal[] {
  const newerPrices = useNewerPrices(positions, name);
  return positions.map(({ indexPrice }, index) =>
    tryParseDecimal(newerPrices[index] || indexPrice),
  );
}

export const useMarkPrice = (position: FuturesPosition): NullableDecimal =>
  useNewestPrices([position], 'signPrice')[0] ?? null;

/** Returns the prices with which the user has chosen to calculate profits. */
const useProfitPrices = (positions: readonly FuturesPosition[]) =>
  useNewestPrices(positions, usePnlPriceBasis() === 'mark' ? 'signPrice' : 'close');

function profitAt(
  price: NullableDecimal,
  position: FuturesPosition,
  contract: MarketSymbol<'future'> | undefined,
) {
  // The profit of a contract that is no longer listed can't be calculated, so use the one that the
  // exchange has sent.
  if (!contract) {
    const { unRealizedAmount, returnRate } = position;
    return { profit: tryParseDecimal(unRealizedAmount), returnRate: tryParseDecimal(returnRate) };
  }
  const holding = holdingOf(position, contract);
  const profit = unrealisedProfit(holding, price);
  return { profit, returnRate: returnOnMargin(profit, holding.margin) };
}

/** Returns the unrealised profit of a position, and its ratio to the margin (`returnRate`). */
export function usePositionProfit(position: FuturesPosition) {
  const [price = null] = useProfitPrices([position]);
  const contract = useSymbol('future', position.symbol);
  return profitAt(price, position, contract);
}

/**
 * Returns the unrealised profit of all positions together. Null if there are no positions, or if
 * one of the profits is unknown.
 */
export function useTotalProfit(positions: readonly FuturesPosition[]): NullableDecimal {
  const contracts = useSymbolTable('future', ({ bySymbol }) => bySymbol);
  const prices = useProfitPrices(positions);
  if (positions.length === 0) return null;
  const profits = positions.map(
    (position, index) =>
      profitAt(prices[index] ?? null, position, contracts.get(position.symbol)).profit,
  );
  return sumOf(profits, (profit) => profit);
}

/**
 * Balance and positions from which margin ratios are calculated: those of one margin coin in the
 * futures account, or those of the sub-account that copies a trader.
 */
export interface MarginAccount {
  /** Field `accountNormal` of the account: the balance without the margin of isolated positions. */
  readonly balance: NullableDecimal;
  readonly positions: readonly FuturesPosition[];
}

export function useOwnMarginAccount(marginCoin: string): MarginAccount {
  const positions = useFuturesPositions() ?? [];
  const money = useFuturesMoney(marginCoin);
  return {
    balance: money('accountNormal'),
    positions: positions.filter((position) => position.marginCoin === marginCoin),
  };
}

/**
 * Returns the margin ratio of a position, which is liquidated at 1. All cross positions of an
 * account have the same ratio.
 */
export function useMarginRatio(
  position: FuturesPosition,
  { balance, positions }: MarginAccount,
): NullableDecimal {
  // A position without a margin mode counts as isolated, so its ratio is calculated from its own
  // margin.
  const isIsolated = position.positionType !== 'cross';
  const contracts = useSymbolTable('future', ({ bySymbol }) => bySymbol);
  const relevantPositions = isIsolated
    ? [position]
    : positions.filter(({ positionType }) => positionType === 'cross');
  const prices = useNewestPrices(relevantPositions, 'signPrice');
  const holdings = relevantPositions.map((relevantPosition, index) => ({
    ...holdingOf(relevantPosition, contracts.get(relevantPosition.symbol)),
    contractId: relevantPosition.contractId,
    markPrice: prices[index] ?? null,
  }));
  if (!isIsolated) return crossMarginRatio(balance, holdings);
  const [holding] = holdings;
  return holding ? isolatedMarginRatio(holding, holding.markPrice) : null;
}
