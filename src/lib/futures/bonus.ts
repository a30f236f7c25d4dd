import { type Decimal, minDecimal } from '../decimal';
import { type Figure, type Given, quotient, whenKnown } from './figure';
import { notBelowZero, ONE, ZERO } from './Holding';

/** As the exchange sends them, in percent. */
export interface BonusRatios {
  trading: boolean;
  bonusRatio?: Given;
  percentage?: Given;
  realMarginRatio?: Given;
}

/** The part of an order that a bonus may pay. */
export function bonusShare({ trading, ...sent }: BonusRatios): Decimal {
  if (trading) return ONE;
  const percents = [
    sent.bonusRatio,
    sent.percentage,
    // Without a part of own money it says nothing.
    sent.realMarginRatio?.gt(0) ? notBelowZero(ONE.times(100).minus(sent.realMarginRatio)) : null,
  ];
  const first = percents.find((percent) => percent?.gt(0));
  return first ? minDecimal(first.div(100), ONE) : ZERO;
}

/** What own money and a bonus pay together; own money must carry its share. */
export const mostWithBonus = (own: Given, bonus: Given, share: Given): Figure =>
  whenKnown({ own, bonus, share }, ({ own, bonus, share }) => {
    const carried = quotient(own.times(share), ONE.minus(share));
    return own.plus(carried ? minDecimal(bonus, carried) : bonus);
  });

/** Who pays a margin. The fee counts for super trial funds only, else it is 0 here. */
export const splitWithBonus = (margin: Decimal, fee: Decimal, share: Decimal, bonus: Decimal) => {
  const feePart = minDecimal(fee.times(share), bonus);
  const byBonus = minDecimal(margin.times(share), bonus.minus(feePart));
  return { byBonus, own: margin.minus(byBonus) };
};

/** A trading bonus pays all of an order or nothing. */
export const tradingBonusCovers = (margin: Decimal, fee: Decimal, bonus: Decimal) =>
  margin.plus(fee).lte(bonus);
