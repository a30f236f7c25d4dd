import { type Decimal, minDecimal } from '../decimal';
import { clampAtZero, ONE, ZERO } from './Holding';
import {
  divideOrNull,
  type NullableDecimal,
  type OptionalDecimal,
  whenKnown,
} from './nullableDecimals';

/** Values as sent by the exchange, in percent. */
export interface BonusRatios {
  /** A trading bonus pays whole orders, whatever the ratios are. */
  isTradingBonus: boolean;
  bonusRatio?: OptionalDecimal;
  percentage?: OptionalDecimal;
  realMarginRatio?: OptionalDecimal;
}

/** Returns the fraction of an order that a bonus can pay. */
export function bonusShare({ isTradingBonus, ...ratios }: BonusRatios): Decimal {
  if (isTradingBonus) return ONE;
  const percents = [
    ratios.bonusRatio,
    ratios.percentage,
    // `realMarginRatio` is the percentage that the user has to pay. 0 means that it isn't set.
    ratios.realMarginRatio?.gt(0)
      ? clampAtZero(ONE.times(100).minus(ratios.realMarginRatio))
      : null,
  ];
  const first = percents.find((percent) => percent?.gt(0));
  return first ? minDecimal(first.div(100), ONE) : ZERO;
}

/**
 * Returns the maximum that the user's own funds and a bonus can pay together. The own funds must
 * cover their share.
 */
export const maxWithBonus = (
  own: OptionalDecimal,
  bonus: OptionalDecimal,
  share: OptionalDecimal,
): NullableDecimal =>
  whenKnown({ own, bonus, share }, ({ own, bonus, share }) => {
    const maxBonus = divideOrNull(own.times(share), ONE.minus(share));
    return own.plus(maxBonus ? minDecimal(bonus, maxBonus) : bonus);
  });

/**
 * Splits a margin between the bonus and the user's own funds. Pass 0 as `fee` if the bonus doesn't
 * pay fees. For a trading bonus, use `tradingBonusCovers`.
 */
export const splitWithBonus = (margin: Decimal, fee: Decimal, share: Decimal, bonus: Decimal) => {
  const feePart = minDecimal(fee.times(share), bonus);
  const byBonus = minDecimal(margin.times(share), bonus.minus(feePart));
  return { byBonus, own: margin.minus(byBonus) };
};

/** Returns whether a trading bonus can pay an order. It pays either all of it or nothing. */
export const tradingBonusCovers = (margin: Decimal, fee: Decimal, bonus: Decimal) =>
  margin.plus(fee).lte(bonus);
