import { expect, test } from 'vitest';
import { Decimal } from '../decimal';
import { checkActivation } from './checkActivation';

const ZERO = new Decimal(0);

test.each([
  ['COUPON_TRIAL_FUNDS', '50', '0', null, 'insufficientFuturesBalance'],
  ['COUPON_TRIAL_FUNDS', '100', '0', null, 'normal'],
  ['COUPON_TRIAL_FUNDS', null, '0', null, 'normal'],
  ['COUPON_SUPER_TRIAL_FUNDS', '0', '0', null, 'normal'],
  ['COUPON_TRADING_BONUS', '0', '0.01', 'COUPON_TRIAL_FUNDS', 'hasFrozenTrialPosition'],
  ['COUPON_TRADING_BONUS', '0', '0', 'COUPON_DEDUCTION', 'hasDeductionCoupon'],
  ['COUPON_DEDUCTION', '0', '0', 'COUPON_DEDUCTION', 'replaceExistingTrial'],
  ['COUPON_TRADING_BONUS', '0', '0', 'COUPON_TRIAL_FUNDS', 'replaceExistingTrial'],
])(
  'activating a %s of 100, with own funds of %s, %s frozen and %s in use: %s',
  (type, own, frozen, active, check) => {
    const principal = own === null ? null : ZERO.plus(own);
    const situation = { principal, frozen: ZERO.plus(frozen), active };
    expect(checkActivation({ type, value: new Decimal(100) }, situation)).toBe(check);
  },
);
