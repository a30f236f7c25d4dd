import { Decimal, maxDecimal, toDecimalOrZero, tryParseDecimal } from '../decimal';

/**
 * Bonus in the futures account: trial funds or a trading bonus, not the user's own money. The
 * fields have the exchange's names.
 */
export interface FuturesBonus {
  readonly couponType: string | null;
  readonly availableBonus: string | null;
  readonly availableAmount: string | null;
  /** Amount that open positions use. */
  readonly frozenAmount: string | null;
  readonly amountTotal: string | null;
  readonly amountUsed: string | null;
}

/** Funds of one coin in the futures account. */
export interface FuturesFunds {
  readonly symbol: string;
  /** The user's own available money, without bonuses. */
  readonly principal: string | null;
  readonly availableAmount: string | null;
  readonly availableBonus: string | null;
}

const BONUS_COIN = 'USDT';
const ZERO = new Decimal(0);

/**
 * Returns true for a trading bonus, which stays when money is transferred out of the futures
 * account. All other bonuses are trial funds, which are then lost.
 */
export const isTradingBonus = (bonus: Pick<FuturesBonus, 'couponType'> | null): boolean =>
  bonus?.couponType === 'COUPON_TRADING_BONUS';

/**
 * Returns the available amount that the exchange sends with the bonus itself, or null if it sends
 * none.
 */
export const availableBonusAmount = (
  bonus: Pick<FuturesBonus, 'couponType' | 'availableBonus' | 'availableAmount'>,
): string | null => (!isTradingBonus(bonus) && bonus.availableBonus) || bonus.availableAmount;

/**
 * Returns how much of a bonus is left. The user loses trial funds with any transfer out of the
 * futures account.
 */
export function remainingBonus(
  bonus: FuturesBonus | null,
  account: Pick<FuturesFunds, 'availableBonus'> | undefined,
): Decimal {
  const available = toDecimalOrZero(bonus && availableBonusAmount(bonus));
  const availableAndFrozen = available.plus(toDecimalOrZero(bonus?.frozenAmount));
  const unused = toDecimalOrZero(bonus?.amountTotal).minus(toDecimalOrZero(bonus?.amountUsed));
  const candidates = [
    isTradingBonus(bonus) ? ZERO : availableAndFrozen,
    unused,
    toDecimalOrZero(account?.availableBonus),
  ];
  return candidates.find((amount) => amount.gt(0)) ?? ZERO;
}

/**
 * Returns how much of a coin can be transferred out of the futures account, or null if that is
 * unknown.
 */
export function transferableFuturesFunds(
  account: FuturesFunds,
  bonus: FuturesBonus | null,
): Decimal | null {
  const principal = tryParseDecimal(account.principal);
  if (principal) return maxDecimal(principal, ZERO);
  const available = tryParseDecimal(account.availableAmount ?? ZERO);
  if (!available) return null;
  const bonusAmount = account.symbol === BONUS_COIN ? remainingBonus(bonus, account) : ZERO;
  return maxDecimal(available.minus(bonusAmount), ZERO);
}
