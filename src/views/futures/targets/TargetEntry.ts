import { type Contract, type FuturesPosition, holdingOf } from '@/data/futures/account';
import type { TargetKind } from '@/data/futures/orders';
import { Decimal, tryParseDecimal } from '@/lib/decimal';
import {
  type Figure,
  type Holding,
  type LiquidationPrice,
  profitOfReturn,
  targetPrice,
  targetReturn,
  unrealisedProfit,
} from '@/lib/futures';
import { liquidationPriceOf } from '../positions/liquidationPriceOf';

/** What the user has entered for one target. */
export interface TargetEntry {
  readonly triggerPrice: string;
  /** Null closes at market. */
  readonly price: string | null;
  readonly basis: 'latest' | 'mark';
  /** Whether the second field is about an amount or about its share of the margin. */
  readonly aim: 'profit' | 'return';
  /** What stands there as it was typed, and for what; null while it follows from the price. */
  readonly typedAim: { readonly text: string; readonly of: string } | null;
}

/** Those that the user has entered himself. */
export type TypedTargets = Partial<Record<TargetKind, TargetEntry>>;

export const NO_TARGET: TargetEntry = {
  triggerPrice: '',
  price: null,
  basis: 'latest',
  aim: 'profit',
  typedAim: null,
};

/** What a target would end. */
export interface Aimed {
  readonly kind: TargetKind;
  readonly holding: Holding;
  /** In coins. */
  readonly quantity: Figure;
  /** An isolated position can lose no more than its margin. */
  readonly isIsolated: boolean;
  /** Of the position that is there. */
  readonly liquidation?: LiquidationPrice;
}

export const aimAt = (position: FuturesPosition, contract: Contract) => ({
  holding: holdingOf(position, contract),
  isIsolated: position.positionType === 'isolated',
  liquidation: liquidationPriceOf(position),
});

const ALL_LOST = new Decimal(-1);

/** What it brings when it fires. The price it closes at counts, where one is set. */
export function outcomeOf({ triggerPrice, price }: TargetEntry, aimed: Aimed) {
  const { holding, quantity, isIsolated } = aimed;
  const closingPrice = tryParseDecimal(price ?? triggerPrice);
  const profit = quantity?.gt(0)
    ? unrealisedProfit({ ...holding, quantity }, closingPrice?.gt(0) ? closingPrice : null)
    : null;
  const share = targetReturn(holding, quantity, profit);
  return isIsolated && share?.lt(ALL_LOST)
    ? { profit: profitOfReturn(holding, quantity, ALL_LOST), share: ALL_LOST }
    : { profit, share };
}

/** The liquidation that comes before a target, which then never fires; null where none does. */
export function earlierLiquidation({ triggerPrice }: TargetEntry, aimed: Aimed): Figure {
  const { liquidation, holding } = aimed;
  const trigger = tryParseDecimal(triggerPrice);
  if (!trigger?.gt(0) || !liquidation || liquidation === 'never') return null;
  const isBeyond = holding.side === 'long' ? trigger.lte(liquidation) : trigger.gte(liquidation);
  return isBeyond ? liquidation : null;
}

/** With more or less to end, a price brings something else than what was typed. */
const markOf = ({ quantity, holding: { entryPrice, margin } }: Aimed) =>
  [quantity, entryPrice, margin].join(' ');

const AIM_PLACES = 2;

/** The second field, without a sign: the price may also bring a loss, or a stop secure a gain. */
export function aimOf(entry: TargetEntry, aimed: Aimed) {
  const { profit, share } = outcomeOf(entry, aimed);
  const figure = entry.aim === 'profit' ? profit : (share?.times(100) ?? null);
  const isLoss = figure ? figure.lt(0) : aimed.kind === 'stopLoss';
  const typed = entry.typedAim?.of === markOf(aimed) ? entry.typedAim.text : null;
  const text = typed ?? figure?.abs().toDecimalPlaces(AIM_PLACES).toString() ?? '';
  return { text, isLoss };
}

/** Takes the price from what the target is to bring: a gain to take, or a loss to stop at. */
export function withAim(
  entry: TargetEntry,
  typedAim: string,
  aimed: Aimed,
  pricePlaces: number,
): TargetEntry {
  const { kind, holding, quantity } = aimed;
  const typed = tryParseDecimal(typedAim);
  const figure = kind === 'stopLoss' ? typed?.neg() : typed;
  const profit =
    entry.aim === 'profit' ? figure : profitOfReturn(holding, quantity, figure?.div(100));
  const exact = typed?.gt(0) ? targetPrice(holding, quantity, profit) : null;
  const text = exact?.gt(0)
    ? exact.toDecimalPlaces(pricePlaces, Decimal.ROUND_DOWN).toString()
    : '';
  return {
    ...entry,
    typedAim: { text: typedAim, of: markOf(aimed) },
    ...(entry.price === null ? { triggerPrice: text } : { price: text }),
  };
}

/** The price stays, what it brings follows. */
export const followingPrice = (entry: TargetEntry): TargetEntry => ({ ...entry, typedAim: null });
