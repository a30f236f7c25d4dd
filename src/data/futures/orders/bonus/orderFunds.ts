import type { FuturesMoney } from '@/data/futures/account';
import { Decimal, maxDecimal, minDecimal, toDecimalOrZero, tryParseDecimal } from '@/lib/decimal';
import {
  bonusShare,
  maxWithBonus,
  type NullableDecimal,
  splitWithBonus,
  tradingBonusCovers,
} from '@/lib/futures';
import { flag } from '@/lib/read';
import { availableBonusAmount, isTradingBonus } from '@/lib/transfers';
import { storedSetting } from '@/platform/storage';
import type { MarginSource } from '../FuturesOrderRequest';
import type { ActiveBonus } from './activeBonus';

const ZERO = new Decimal(0);
const SUPER_TRIAL_FUNDS = 'COUPON_SUPER_TRIAL_FUNDS';

/** Whether the user's bonus pays for new positions. Saved on the device. */
export const usesBonus = storedSetting('kFuturesUsesBonus', flag, true, { of: 'user' });

/** Money that can pay for an order if the user has a bonus. */
export interface BonusFunds {
  readonly bonus: ActiveBonus;
  /**
   * Whether it is a trading bonus, which pays for the whole order or not at all. Other kinds pay
   * their share.
   */
  readonly isTrading: boolean;
  /** Whether the bonus also pays its share of the fees. */
  readonly paysFees: boolean;
  /** Money of the user. */
  readonly own: NullableDecimal;
  readonly remainingBonus: Decimal;
  /** Fraction of an order that the bonus can pay. */
  readonly share: Decimal;
  /** Whether the bonus can pay for this contract. */
  readonly isAllowed: boolean;
  /** Only for a trading bonus. The others can be used with any leverage. */
  readonly maxLeverage: number | null;
}

function tryParseJson(json: string | null): unknown {
  try {
    return JSON.parse(json ?? 'null');
  } catch {
    return undefined;
  }
}

/**
 * Returns whether the bonus can pay for a contract. Without a list of contracts, "super trial
 * funds" pay for all contracts of their coin, but a trading bonus for none. Other kinds pay for
 * every contract.
 */
export function canBonusPayFor(
  { couponType, symbol: coin, symbolConfig }: ActiveBonus,
  { symbol, quote, record }: OrderContext['contract'],
): boolean {
  const isTrading = couponType === 'COUPON_TRADING_BONUS';
  if (!isTrading && couponType !== SUPER_TRIAL_FUNDS) return true;
  if (coin?.toUpperCase() !== quote.toUpperCase()) return false;
  const contracts = symbolConfig?.trim() ? tryParseJson(symbolConfig) : [];
  if (!Array.isArray(contracts)) return false;
  if (contracts.length === 0) return !isTrading;
  const contract = `${record?.contractType || 'E'}_${symbol}`.toUpperCase();
  // The exchange writes "E_BTCUSDT" or "E-BTC-USDT".
  const names = contracts.map((name) =>
    String(name).toUpperCase().replace(/[-_]/, '_').replaceAll('-', ''),
  );
  return names.some((name) => name === 'ALL' || name === contract);
}

function maxLeverageOf({ leverageConfig }: ActiveBonus): number | null {
  const config = tryParseJson(leverageConfig) as { maxLeverage?: unknown } | null | undefined;
  const maxLeverage = Number(config?.maxLeverage);
  return Number.isInteger(maxLeverage) && maxLeverage > 0 ? maxLeverage : null;
}

interface OrderContext {
  readonly contract: {
    readonly symbol: string;
    readonly quote: string;
    readonly record?: { readonly contractType: string };
  };
  readonly own: NullableDecimal;
  /**
   * Bonus money in the futures account. Used if the bonus itself doesn't contain the remaining
   * amount.
   */
  readonly accountBonus: NullableDecimal;
}

function remainingBonusOf(bonus: ActiveBonus, accountBonus: NullableDecimal): Decimal {
  const remaining = toDecimalOrZero(availableBonusAmount(bonus));
  return isTradingBonus(bonus) || remaining.gt(0)
    ? remaining
    : maxDecimal(accountBonus ?? ZERO, ZERO);
}

/**
 * Returns the money that can pay for an order. Null if there is no bonus, or if trial funds can't
 * pay for this contract. A trading bonus is always returned, see `isAllowed`.
 */
export function orderFunds(
  bonus: ActiveBonus | null | undefined,
  { contract, own, accountBonus }: OrderContext,
): BonusFunds | null {
  if (!bonus) return null;
  const isTrading = isTradingBonus(bonus);
  const isAllowed = canBonusPayFor(bonus, contract);
  const remainingBonus = remainingBonusOf(bonus, accountBonus);
  const share = bonusShare({
    isTradingBonus: isTrading,
    bonusRatio: tryParseDecimal(bonus.bonusRatio),
    percentage: tryParseDecimal(bonus.percentage),
    realMarginRatio: tryParseDecimal(bonus.realMarginRatio),
  });
  if (!isTrading && (!isAllowed || !remainingBonus.gt(0) || !share.gt(0))) return null;
  const paysFees = isTrading || bonus.couponType === SUPER_TRIAL_FUNDS;
  return {
    bonus,
    isTrading,
    paysFees,
    own,
    remainingBonus,
    share,
    isAllowed,
    maxLeverage: maxLeverageOf(bonus),
  };
}

/** Returns how much new positions can cost in total if the user has a bonus. */
export function spendableAmount({
  isTrading,
  isAllowed,
  own,
  remainingBonus,
  share,
}: BonusFunds): NullableDecimal {
  if (isTrading) return isAllowed ? remainingBonus : own;
  return maxWithBonus(own, remainingBonus, share);
}

interface AvailableMoney {
  readonly funds: BonusFunds | null;
  readonly isBonusExcluded: boolean;
  readonly money: FuturesMoney;
}

/**
 * Returns how much new positions can cost in total, with or without a bonus. Only the user's own
 * money counts if the terms of the bonus don't allow it, or if the user doesn't want to use it.
 */
export function availableToOpen({
  funds,
  isBonusExcluded,
  money,
}: AvailableMoney): NullableDecimal {
  const available = isBonusExcluded
    ? money('principal', 'availableAmount')
    : funds
      ? spendableAmount(funds)
      : money('availableForOpen', 'availableAmount', 'principal');
  // After large losses, the balance can be negative. Treat it as 0, as an order that only reduces a
  // position needs no money.
  return available && maxDecimal(available, ZERO);
}

/** Returns how much the bonus can pay at most. */
export function usableBonus(funds: BonusFunds): Decimal {
  const { isTrading, isAllowed, own, remainingBonus } = funds;
  if (isTrading) return isAllowed ? remainingBonus : ZERO;
  return own ? (spendableAmount(funds)?.minus(own) ?? remainingBonus) : remainingBonus;
}

export interface OrderCost {
  readonly margin: Decimal;
  /** Calculated with the higher of the two fee rates for opening a position. */
  readonly fee: Decimal;
  readonly leverage: number;
}

export interface Payment {
  readonly byBonus: Decimal;
  readonly own: Decimal;
}

/**
 * Splits the margin between the bonus and the user's own money. Returns null if the bonus can't be
 * used for this contract, leverage or amount.
 */
export function paymentWithBonus(funds: BonusFunds, cost: OrderCost): Payment | null {
  const { isTrading, isAllowed, paysFees, maxLeverage, remainingBonus, share } = funds;
  const { margin, fee, leverage } = cost;
  if (!isAllowed) return null;
  if (isTrading) {
    const isCovered =
      maxLeverage !== null &&
      leverage <= maxLeverage &&
      tradingBonusCovers(margin, fee, remainingBonus);
    return isCovered ? { byBonus: margin, own: ZERO } : null;
  }
  return splitWithBonus(margin, paysFees ? fee : ZERO, share, remainingBonus);
}

/** Returns which money pays for an order. Null if a bonus may pay, but there is none. */
export function marginSourceOf(
  funds: BonusFunds | null,
  mayUseBonus: boolean,
): MarginSource | null {
  if (!mayUseBonus) return 'PRINCIPAL_ONLY';
  return funds && (funds.isTrading ? 'TRADING_BONUS' : 'TRIAL_AND_PRINCIPAL');
}

/** Returns the part of a trading fee that the coupon pays. */
export function feePaidBy(coupon: ActiveBonus, fee: Decimal): Decimal {
  const share = toDecimalOrZero(coupon.bonusRatio).div(100);
  const remainingCoupon = toDecimalOrZero(coupon.amountTotal).minus(
    toDecimalOrZero(coupon.amountUsed),
  );
  return minDecimal(minDecimal(fee.times(share), remainingCoupon), fee);
}
