import type { FuturesMoney } from '@/data/futures/account';
import { Decimal, maxDecimal, minDecimal, toDecimalOrZero, tryParseDecimal } from '@/lib/decimal';
import {
  bonusShare,
  type Figure,
  mostWithBonus,
  splitWithBonus,
  tradingBonusCovers,
} from '@/lib/futures';
import { flag } from '@/lib/read';
import { freeOfBonus, isTradingBonus } from '@/lib/transfers';
import { storedChoice } from '@/platform/storage';
import type { MarginSource } from '../FuturesOrderRequest';
import type { ActiveBonus } from './activeBonus';

const ZERO = new Decimal(0);
const SUPER_TRIAL_FUNDS = 'COUPON_SUPER_TRIAL_FUNDS';

/** Whether new positions take the bonus that the user has; the choice stays until they change it. */
export const usesBonus = storedChoice('kFuturesUsesBonus', flag, true, { of: 'user' });

/** What can pay for an order where the user has a bonus beside their own money. */
export interface OrderFunds {
  readonly bonus: ActiveBonus;
  /** Pays all of an order or nothing; other kinds pay their share. */
  readonly isTrading: boolean;
  /** Otherwise fees are the user's own affair. */
  readonly paysFees: boolean;
  readonly own: Figure;
  readonly free: Decimal;
  readonly share: Decimal;
  /** Whether it may pay for this contract at all. */
  readonly isAllowed: boolean;
  /** Of a trading bonus; the others pay with any leverage. */
  readonly maxLeverage: number | null;
}

function parsed(json: string | null): unknown {
  try {
    return JSON.parse(json ?? 'null');
  } catch {
    return undefined;
  }
}

/** Trial funds without a list pay for all contracts of their coin, a trading bonus for none. */
export function paysFor(
  { couponType, symbol: coin, symbolConfig }: ActiveBonus,
  { symbol, quote, record }: Place['contract'],
): boolean {
  const isTrading = couponType === 'COUPON_TRADING_BONUS';
  if (!isTrading && couponType !== SUPER_TRIAL_FUNDS) return true;
  if (coin?.toUpperCase() !== quote.toUpperCase()) return false;
  const contracts = symbolConfig?.trim() ? parsed(symbolConfig) : [];
  if (!Array.isArray(contracts)) return false;
  if (contracts.length === 0) return !isTrading;
  const contract = `${record?.contractType || 'E'}_${symbol}`.toUpperCase();
  // "E_BTCUSDT", and "E-BTC-USDT" as records have it.
  const names = contracts.map((one) =>
    String(one).toUpperCase().replace(/[-_]/, '_').replaceAll('-', ''),
  );
  return names.some((name) => name === 'ALL' || name === contract);
}

function maxLeverageOf({ leverageConfig }: ActiveBonus): number | null {
  const config = parsed(leverageConfig) as { maxLeverage?: unknown } | null | undefined;
  const most = Number(config?.maxLeverage);
  return Number.isInteger(most) && most > 0 ? most : null;
}

interface Place {
  readonly contract: {
    readonly symbol: string;
    readonly quote: string;
    readonly record?: { readonly contractType: string };
  };
  readonly own: Figure;
  /** What the account has of bonus money: it counts for a bonus that doesn't say itself what is left. */
  readonly accountBonus: Figure;
}

function freeOf(bonus: ActiveBonus, accountBonus: Figure): Decimal {
  const told = toDecimalOrZero(freeOfBonus(bonus));
  return isTradingBonus(bonus) || told.gt(0) ? told : maxDecimal(accountBonus ?? ZERO, ZERO);
}

/** Null where only the user's own money counts. */
export function orderFunds(
  bonus: ActiveBonus | null | undefined,
  { contract, own, accountBonus }: Place,
): OrderFunds | null {
  if (!bonus) return null;
  const isTrading = isTradingBonus(bonus);
  const isAllowed = paysFor(bonus, contract);
  const free = freeOf(bonus, accountBonus);
  const share = bonusShare({
    trading: isTrading,
    bonusRatio: tryParseDecimal(bonus.bonusRatio),
    percentage: tryParseDecimal(bonus.percentage),
    realMarginRatio: tryParseDecimal(bonus.realMarginRatio),
  });
  if (!isTrading && (!isAllowed || !free.gt(0) || !share.gt(0))) return null;
  const paysFees = isTrading || bonus.couponType === SUPER_TRIAL_FUNDS;
  return {
    bonus,
    isTrading,
    paysFees,
    own,
    free,
    share,
    isAllowed,
    maxLeverage: maxLeverageOf(bonus),
  };
}

/** What new positions can cost in all. */
export function spendable({ isTrading, isAllowed, own, free, share }: OrderFunds): Figure {
  if (isTrading) return isAllowed ? free : own;
  return mostWithBonus(own, free, share);
}

/**
 * What new positions can cost in all, also without a bonus. Where one is barred, by its terms or by the user, only
 * the user's own money counts.
 */
export function availableFor(
  funds: OrderFunds | null,
  isBonusBarred: boolean,
  money: FuturesMoney,
): Figure {
  const available = isBonusBarred
    ? money('principal', 'availableAmount')
    : funds
      ? spendable(funds)
      : money('availableForOpen', 'availableAmount', 'principal');
  // Positions can lose more than there is. An order that only ends one needs nothing of it.
  return available && maxDecimal(available, ZERO);
}

/** What the bonus can give at most: beside own money its share, a trading bonus all or nothing. */
export function usableBonus(funds: OrderFunds): Decimal {
  const { isTrading, isAllowed, own, free } = funds;
  if (isTrading) return isAllowed ? free : ZERO;
  return own ? (spendable(funds)?.minus(own) ?? free) : free;
}

export interface OrderCost {
  readonly margin: Decimal;
  /** At the higher opening rate. */
  readonly fee: Decimal;
  readonly leverage: number;
}

export interface Payment {
  readonly byBonus: Decimal;
  readonly own: Decimal;
}

/** Who pays what of a margin; null where the bonus doesn't allow the contract, leverage or amount. */
export function paymentWithBonus(funds: OrderFunds, cost: OrderCost): Payment | null {
  const { isTrading, isAllowed, paysFees, maxLeverage, free, share } = funds;
  const { margin, fee, leverage } = cost;
  if (!isAllowed) return null;
  if (isTrading) {
    const isCovered =
      maxLeverage !== null && leverage <= maxLeverage && tradingBonusCovers(margin, fee, free);
    return isCovered ? { byBonus: margin, own: ZERO } : null;
  }
  return splitWithBonus(margin, paysFees ? fee : ZERO, share, free);
}

/** Null where a bonus might have paid, and there is none. */
export function marginSourceOf(
  funds: OrderFunds | null,
  isBonusWelcome: boolean,
): MarginSource | null {
  if (!isBonusWelcome) return 'PRINCIPAL_ONLY';
  return funds && (funds.isTrading ? 'TRADING_BONUS' : 'TRIAL_AND_PRINCIPAL');
}

/** What a coupon takes over of a trading fee. */
export function feePaidBy(coupon: ActiveBonus, fee: Decimal): Decimal {
  const share = toDecimalOrZero(coupon.bonusRatio).div(100);
  const left = toDecimalOrZero(coupon.amountTotal).minus(toDecimalOrZero(coupon.amountUsed));
  return minDecimal(minDecimal(fee.times(share), left), fee);
}
