import { Decimal, tryParseDecimal } from '@/lib/decimal';
import {
  forecastCrossLiquidation,
  forecastIsolatedLiquidation,
  type Holding,
  keepRateOfTier,
  type LiquidationPrice,
  marginOf,
  type NullableDecimal,
  priceForProfit,
  profitForReturn,
  type RiskTier,
  returnOnMargin,
  type Side,
  unrealisedProfit,
  whenKnown,
} from '@/lib/futures';

export type CalculatorKind = 'profit' | 'target' | 'liquidation';

/** Hypothetical trade to calculate with. Numbers are decimal strings, empty if not entered. */
export interface Trade {
  readonly side: Side;
  readonly leverage: number;
  /** Only affects the liquidation price. */
  readonly isCross: boolean;
  readonly openPrice: string;
  readonly closePrice: string;
  /** In coins. */
  readonly quantity: string;
  /** Desired return in percent, negative for a loss. */
  readonly rate: string;
  /** Account balance that backs a cross position. Not used for isolated ones. */
  readonly balance: string;
}

export const EMPTY_TRADE = {
  openPrice: '',
  closePrice: '',
  quantity: '',
  rate: '',
  balance: '',
} as const;

const isPositive = (text: string) => tryParseDecimal(text)?.gt(0) ?? false;

/** Returns whether all fields that this calculator needs are filled. */
export function isComplete(kind: CalculatorKind, trade: Trade): boolean {
  const { openPrice, closePrice, quantity, rate, balance, isCross } = trade;
  if (!isPositive(openPrice)) return false;
  if (kind === 'target') return tryParseDecimal(rate) !== null;
  if (!isPositive(quantity)) return false;
  return kind === 'profit' ? isPositive(closePrice) : !isCross || isPositive(balance);
}

function holdingOf(
  trade: Trade,
  quantity: NullableDecimal,
): Holding & { readonly margin: NullableDecimal } {
  const entryPrice = tryParseDecimal(trade.openPrice) ?? null;
  const value = whenKnown({ quantity, entryPrice }, (values) =>
    values.quantity.times(values.entryPrice),
  );
  const margin = marginOf(value, new Decimal(trade.leverage));
  return { side: trade.side, quantity, entryPrice, margin };
}

/** Returns the margin, the profit before fees, and their ratio. */
export function profitOf(trade: Trade) {
  const holding = holdingOf(trade, tryParseDecimal(trade.quantity) ?? null);
  const profit = unrealisedProfit(holding, tryParseDecimal(trade.closePrice));
  return { margin: holding.margin, profit, returnRate: returnOnMargin(profit, holding.margin) };
}

/** Returns the closing price for the desired return. It is the same for any quantity. */
export function targetPriceOf(trade: Trade): NullableDecimal {
  const anyQuantity = new Decimal(1);
  const holding = holdingOf(trade, anyQuantity);
  const profit = profitForReturn(holding, anyQuantity, tryParseDecimal(trade.rate)?.div(100));
  return priceForProfit(holding, anyQuantity, profit);
}

interface Terms {
  readonly tiers: readonly RiskTier[];
  /** Taker fee rate. */
  readonly feeRate: NullableDecimal;
}

/**
 * Returns the liquidation price that the order form forecasts for a market order, assuming no other
 * positions.
 */
export function liquidationPriceOf(trade: Trade, { tiers, feeRate }: Terms): LiquidationPrice {
  const { quantity, entryPrice, margin } = holdingOf(
    trade,
    tryParseDecimal(trade.quantity) ?? null,
  );
  const value = whenKnown({ quantity, entryPrice }, (values) =>
    values.quantity.times(values.entryPrice),
  );
  const position = {
    side: trade.side,
    quantity,
    price: entryPrice,
    keepRate: keepRateOfTier(tiers, value),
    feeRate,
  };
  return trade.isCross
    ? forecastCrossLiquidation(position, tryParseDecimal(trade.balance), new Decimal(0))
    : forecastIsolatedLiquidation(position, margin);
}
