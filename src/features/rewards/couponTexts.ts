/*
 * Turns the fields of a coupon into what cards, filter and dialogs display. The two tables hold
 * translation keys, which components translate while rendering, whereas the functions return
 * finished text. Missing data has a fallback: an unknown type gives an empty text, and a value of
 * null gives "--".
 */
import { formatEpochMs } from '@/lib/dates';
import { formatDecimal } from '@/lib/numbers';
import type { CouponStatus } from '@/lib/rewards';
import { l10nTranslate } from '@/texts';
import type { TagTone } from '@/ui-kit/Tag/Tag';
import type { Coupon } from './Coupon';

/**
 * The filter looks up its options here as well, and labels an option without an entry as "all". An
 * entry for the empty type would therefore replace that label.
 */
export const KIND_TEXTS: Readonly<Record<string, string>> = {
  COUPON_CASH: 'growth_cashCoupon',
  COUPON_STRATEGY: 'growth_strategyCoupon',
  COUPON_TRIAL_FUNDS: 'growth_contractExperienceCoupon',
  COUPON_SUPER_TRIAL_FUNDS: 'growth_superTrialFunds',
  COUPON_TRADING_BONUS: 'growth_tradingBonus',
  COUPON_FEE: 'growth_feeCoupon',
  COUPON_VIP: 'growth_vipCoupon',
  COUPON_FINANCIAL: 'growth_financialCoupon',
  COUPON_LOTTERY: 'growth_lotteryCoupon',
  COUPON_DEDUCTION: 'growth_deductionCoupon',
};

/**
 * Needs just the type, so that a coupon can also be named when the rest of its data isn't at hand,
 * as in the look-ups.
 */
export function kindText({ type }: Pick<Coupon, 'type'>): string {
  const key = KIND_TEXTS[type];
  return key ? l10nTranslate(key) : '';
}

interface StatusDisplay {
  readonly name: string;
  /** Label of the button. */
  readonly action: string;
  readonly tone: TagTone;
}

/**
 * For statuses that `hasUsableStatus` rejects. The card's button has no handler then and merely
 * repeats the status, so one key serves as both name and label.
 */
const endedStatus = (name: string): StatusDisplay => ({ name, action: name, tone: 'neutral' });

/**
 * The `Record` type requires an entry for each `CouponStatus`, so a new status doesn't compile
 * until it has a display.
 */
export const STATUS_DISPLAYS: Readonly<Record<CouponStatus, StatusDisplay>> = {
  init: { name: 'growth_statusInit', action: 'growth_rulesActive', tone: 'warning' },
  activated: { name: 'growth_statusActivated', action: 'growth_goTrade', tone: 'accent' },
  inUse: { name: 'growth_statusInUse', action: 'growth_goTrade', tone: 'accent' },
  used: endedStatus('growth_statusUsed'),
  expired: endedStatus('growth_statusExpired'),
  recycled: endedStatus('growth_statusRecycled'),
  disabled: endedStatus('growth_statusDisabled'),
  pendingReceive: { name: 'growth_statusClaim', action: 'growth_statusClaim', tone: 'success' },
  recycling: endedStatus('growth_statusRecycling'),
};

const DATE_FORMAT = 'yyyy-MM-dd';

/**
 * Tries the end time first, then the number of valid days, then the time of receipt.
 */
export function validityText({ acquireTime, activeExpireTime, validDays }: Coupon): string {
  // 0 means the same as null: there is no end time.
  if (activeExpireTime) {
    // If the coupon ends at midnight, its last day is the day before.
    const last = formatEpochMs(activeExpireTime - 1, DATE_FORMAT);
    return l10nTranslate('growth_to', { first: formatEpochMs(acquireTime, DATE_FORMAT), last });
  }
  // 0 days counts as unknown, like null. The time of receipt is then shown with its time of day,
  // as no date format is passed.
  return validDays
    ? l10nTranslate('growth_validDays', { days: validDays })
    : formatEpochMs(acquireTime);
}

/**
 * Has no unit, so callers add "USDT" themselves. Only null becomes "--"; a value of 0 is formatted
 * as a number.
 */
export const valueText = ({ couponValue }: Coupon): string =>
  couponValue === null ? '--' : formatDecimal(couponValue, undefined, { trimZeros: true });
