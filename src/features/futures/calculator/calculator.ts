import { Decimal, tryParseDecimal } from '@/lib/decimal';
import {
  type Figure,
  forecastCross,
  forecastIsolated,
  type Holding,
  keepRateOfTier,
  type LiquidationPrice,
  marginOf,
  profitOfReturn,
  returnOnMargin,
  type Side,
  type Tier,
  targetPrice,
  unrealisedProfit,
  whenKnown,
} from '@/lib/futures';

export type CalculatorKind = 'profit' | 'target' | 'liquidation';

/** A trade that is only thought of. Numbers are plain decimal texts, empty for none. */
export interface Trade {
  readonly side: Side;
  readonly leverage: number;
  readonly isCross: boolean;
  readonly openPrice: string;
  readonly closePrice: string;
  /** In coins. */
  readonly quantity: string;
  /** The return that is wanted, in percent; below 0 for a loss. */
  readonly rate: string;
  /** What stands behind a cross position. */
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

/** Whether there is enough to work with. */
export function isComplete(kind: CalculatorKind, trade: Trade): boolean {
  const { openPrice, closePrice, quantity, rate, balance, isCross } = trade;
  if (!isPositive(openPrice)) return false;
  if (kind === 'target') return tryParseDecimal(rate) !== null;
  if (!isPositive(quantity)) return false;
  return kind === 'profit' ? isPositive(closePrice) : !isCross || isPositive(balance);
}

function holdingOf(trade: Trade, quantity: Figure): Holding & { readonly margin: Figure } {
  const entryPrice = tryParseDecimal(trade.openPrice) ?? null;
  const value = whenKnown({ quantity, entryPrice }, (known) =>
    known.quantity.times(known.entryPrice),
  );
  const margin = marginOf(value, new Decimal(trade.leverage));
  return { side: trade.side, quantity, entryPrice, margin };
}

/** What a trade would bring, without fees. */
export function profitOf(trade: Trade) {
  const holding = holdingOf(trade, tryParseDecimal(trade.quantity) ?? null);
  const profit = unrealisedProfit(holding, tryParseDecimal(trade.closePrice));
  return { margin: holding.margin, profit, share: returnOnMargin(profit, holding.margin) };
}

/** Where to close for the return that is wanted: the same for any quantity. */
export function targetPriceOf(trade: Trade): Figure {
  const one = new Decimal(1);
  const holding = holdingOf(trade, one);
  const profit = profitOfReturn(holding, one, tryParseDecimal(trade.rate)?.div(100));
  return targetPrice(holding, one, profit);
}

interface Terms {
  readonly tiers: readonly Tier[];
  /** Of whoever takes what the market offers. */
  readonly feeRate: Figure;
}

/** As the order form foresees it at market, for an account without other positions. */
export function liquidationPriceOf(trade: Trade, { tiers, feeRate }: Terms): LiquidationPrice {
  const { quantity, entryPrice, margin } = holdingOf(
    trade,
    tryParseDecimal(trade.quantity) ?? null,
  );
  const value = whenKnown({ quantity, entryPrice }, (known) =>
    known.quantity.times(known.entryPrice),
  );
  const planned = {
    side: trade.side,
    quantity,
    price: entryPrice,
    keepRate: keepRateOfTier(tiers, value),
    feeRate,
  };
  return trade.isCross
    ? forecastCross(planned, tryParseDecimal(trade.balance), new Decimal(0))
    : forecastIsolated(planned, margin);
}
