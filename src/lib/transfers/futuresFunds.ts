import { Decimal, maxDecimal, toDecimalOrZero, tryParseDecimal } from '../decimal';

/** Money in the futures account that isn't the user's own, under the exchange's names. */
export interface GivenBonus {
  readonly couponType: string | null;
  readonly availableBonus: string | null;
  readonly availableAmount: string | null;
  /** Bound in positions. */
  readonly frozenAmount: string | null;
  readonly amountTotal: string | null;
  readonly amountUsed: string | null;
}

/** The futures account of one coin. */
export interface FuturesFunds {
  readonly symbol: string;
  /** The user's own money that is free. */
  readonly principal: string | null;
  readonly availableAmount: string | null;
  readonly availableBonus: string | null;
}

const BONUS_COIN = 'USDT';
const ZERO = new Decimal(0);

/** It stays whatever is transferred; all others are trial funds. */
export const isTradingBonus = (bonus: Pick<GivenBonus, 'couponType'> | null): boolean =>
  bonus?.couponType === 'COUPON_TRADING_BONUS';

/** What a bonus itself says that is free of it; null where it says nothing. */
export const freeOfBonus = (
  bonus: Pick<GivenBonus, 'couponType' | 'availableBonus' | 'availableAmount'>,
): string | null => (!isTradingBonus(bonus) && bonus.availableBonus) || bonus.availableAmount;

/** What is still there of a bonus: with a transfer out of the futures account trial funds are lost. */
export function trialFundsLeft(
  bonus: GivenBonus | null,
  account: Pick<FuturesFunds, 'availableBonus'> | undefined,
): Decimal {
  const available = toDecimalOrZero(bonus && freeOfBonus(bonus));
  const whole = available.plus(toDecimalOrZero(bonus?.frozenAmount));
  const unused = toDecimalOrZero(bonus?.amountTotal).minus(toDecimalOrZero(bonus?.amountUsed));
  const candidates = [
    isTradingBonus(bonus) ? ZERO : whole,
    unused,
    toDecimalOrZero(account?.availableBonus),
  ];
  return candidates.find((amount) => amount.gt(0)) ?? ZERO;
}

/** What of a coin can leave the futures account; null while nobody knows. */
export function ownFuturesFunds(account: FuturesFunds, bonus: GivenBonus | null): Decimal | null {
  const principal = tryParseDecimal(account.principal);
  if (principal) return maxDecimal(principal, ZERO);
  const available = tryParseDecimal(account.availableAmount ?? ZERO);
  if (!available) return null;
  const given = account.symbol === BONUS_COIN ? trialFundsLeft(bonus, account) : ZERO;
  return maxDecimal(available.minus(given), ZERO);
}
