import { DAY } from '@/lib/dates';
import { Decimal } from '@/lib/decimal';
import { COUPON_STATUS, type CouponStatus } from '@/lib/rewards';
import { accountFromOptions } from '../../scenarios/accountFromOptions';
import type { Scenario } from '../../scenarios/Scenario';
import { giveCoupon } from './Coupon';

const TYPES_AND_VALUES = [
  ['COUPON_TRIAL_FUNDS', '100'],
  ['COUPON_DEDUCTION', '20'],
  ['COUPON_SUPER_TRIAL_FUNDS', '50'],
  ['COUPON_TRADING_BONUS', '30'],
  ['COUPON_CASH', '5'],
  ['COUPON_FEE', '10'],
] as const;

/** True for all ended coupons, and for `pendingReceive`. */
const isAfterInUse = (status: CouponStatus) => COUPON_STATUS[status] > COUPON_STATUS.inUse;

export const couponScenarios: readonly Scenario[] = [
  {
    name: 'coupons',
    about:
      'Adds coupons of six types, in every status except "inUse", to an account: { "email": "demo@tembix.test" }.',
    begin(exchange, options) {
      const account = accountFromOptions(exchange, options);
      const now = exchange.now();
      const statuses = Object.keys(COUPON_STATUS).filter(
        (name): name is CouponStatus => name !== 'inUse' && name !== 'init',
      );
      statuses.reverse().forEach((status, index) => {
        const [type, value] =
          TYPES_AND_VALUES[index % TYPES_AND_VALUES.length] ?? TYPES_AND_VALUES[0];
        const acquiredAt = now - (index + 2) * DAY;
        const expiresAt = isAfterInUse(status) && status !== 'pendingReceive' ? now - DAY : null;
        const terms = { type, value: new Decimal(value), acquiredAt, expiresAt, status };
        giveCoupon(exchange, account, terms);
      });
      for (const [type, value] of TYPES_AND_VALUES.slice(0, 4).toReversed()) {
        giveCoupon(exchange, account, { type, value: new Decimal(value) });
      }
    },
  },
];
