import { type Contract, type FuturesPosition, holdingOf } from '@/data/futures/account';
import type { TargetKind } from '@/data/futures/orders';
import { Decimal, tryParseDecimal } from '@/lib/decimal';
import {
  type Holding,
  type LiquidationPrice,
  type NullableDecimal,
  priceForProfit,
  profitForReturn,
  returnForProfit,
  unrealisedProfit,
} from '@/lib/futures';
import { liquidationPriceOf } from '../positions/liquidationPriceOf';

/** Input for one target. */
export interface TargetEntry {
  readonly triggerPrice: string;
  /** Limit price at which the position is closed. Null for a market order. */
  readonly price: string | null;
  readonly basis: 'latest' | 'mark';
  /**
   * Whether the profit field, next to the trigger price, contains the profit in the quote coin, or
   * the return on the margin in percent.
   */
  readonly profitType: 'profit' | 'return';
  /**
   * Text of the profit field as typed, and the figures for which it was typed (see
   * `figuresKeyOf`). Null while it is calculated from the price.
   */
  readonly typedProfit: { readonly text: string; readonly of: string } | null;
}

/** Targets that the user has typed, as opposed to existing ones. */
export type TypedTargets = Partial<Record<TargetKind, TargetEntry>>;

export const NO_TARGET: TargetEntry = {
  triggerPrice: '',
  price: null,
  basis: 'latest',
  profitType: 'profit',
  typedProfit: null,
};

/** What a target closes. */
export interface TargetScope {
  readonly kind: TargetKind;
  readonly holding: Holding;
  /** Quantity to close, in coins. */
  readonly quantity: NullableDecimal;
  /** An isolated position can't lose more than its margin. */
  readonly isIsolated: boolean;
  /** Liquidation price of an existing position. Undefined for an order. */
  readonly liquidation?: LiquidationPrice;
}

export const targetScopeOf = (position: FuturesPosition, contract: Contract) => ({
  holding: holdingOf(position, contract),
  isIsolated: position.positionType === 'isolated',
  liquidation: liquidationPriceOf(position),
});

const ALL_LOST = new Decimal(-1);

/**
 * Returns the profit and return if the target is triggered. They depend on the limit price if there
 * is one, otherwise on the trigger price.
 */
export function targetProfitOf({ triggerPrice, price }: TargetEntry, scope: TargetScope) {
  const { holding, quantity, isIsolated } = scope;
  const closingPrice = tryParseDecimal(price ?? triggerPrice);
  const profit = quantity?.gt(0)
    ? unrealisedProfit({ ...holding, quantity }, closingPrice?.gt(0) ? closingPrice : null)
    : null;
  const returnRate = returnForProfit(holding, quantity, profit);
  return isIsolated && returnRate?.lt(ALL_LOST)
    ? { profit: profitForReturn(holding, quantity, ALL_LOST), returnRate: ALL_LOST }
    : { profit, returnRate };
}

/**
 * Returns the liquidation price if the position would be liquidated before the price reaches the
 * target, which then is never triggered. Otherwise returns null.
 */
export function liquidationBeforeTarget(
  { triggerPrice }: TargetEntry,
  scope: TargetScope,
): NullableDecimal {
  const { liquidation, holding } = scope;
  const trigger = tryParseDecimal(triggerPrice);
  if (!trigger?.gt(0) || !liquidation || liquidation === 'never') return null;
  const isBeyond = holding.side === 'long' ? trigger.lte(liquidation) : trigger.gte(liquidation);
  return isBeyond ? liquidation : null;
}

/**
 * Identifies the figures that a typed profit is based on. When they change, the same price results
 * in another profit.
 */
const figuresKeyOf = ({ quantity, holding: { entryPrice, margin } }: TargetScope) =>
  [quantity, entryPrice, margin].join(' ');

const PROFIT_DECIMALS = 2;

/**
 * Returns the text of the profit field, without a sign, and whether it is a loss. Depending on the
 * price, a take profit can result in a loss, and a stop loss in a profit.
 */
export function profitFieldOf(entry: TargetEntry, scope: TargetScope) {
  const { profit, returnRate } = targetProfitOf(entry, scope);
  const figure = entry.profitType === 'profit' ? profit : (returnRate?.times(100) ?? null);
  const isLoss = figure ? figure.lt(0) : scope.kind === 'stopLoss';
  const typed = entry.typedProfit?.of === figuresKeyOf(scope) ? entry.typedProfit.text : null;
  const text = typed ?? figure?.abs().toDecimalPlaces(PROFIT_DECIMALS).toString() ?? '';
  return { text, isLoss };
}

/**
 * Calculates the price from the typed profit or return. For a stop loss, the typed amount is a
 * loss.
 */
export function applyTypedProfit(
  entry: TargetEntry,
  typedProfit: string,
  scope: TargetScope,
  decimals: number,
): TargetEntry {
  const { kind, holding, quantity } = scope;
  const typed = tryParseDecimal(typedProfit);
  const figure = kind === 'stopLoss' ? typed?.neg() : typed;
  const profit =
    entry.profitType === 'profit' ? figure : profitForReturn(holding, quantity, figure?.div(100));
  const exactPrice = typed?.gt(0) ? priceForProfit(holding, quantity, profit) : null;
  const priceText = exactPrice?.gt(0)
    ? exactPrice.toDecimalPlaces(decimals, Decimal.ROUND_DOWN).toString()
    : '';
  return {
    ...entry,
    typedProfit: { text: typedProfit, of: figuresKeyOf(scope) },
    ...(entry.price === null ? { triggerPrice: priceText } : { price: priceText }),
  };
}

/** Keeps the price, and calculates the profit field from it again. */
export const clearTypedProfit = (entry: TargetEntry): TargetEntry => ({
  ...entry,
  typedProfit: null,
});
