import { readPage } from '../../../http/readPage';
import { forSignedIn, type SignedInCall } from '../../../http/route';
import type { SandboxFeature } from '../../Feature';
import { bonusRecord, couponRecord, endExpiredBonuses } from './activeBonus';
import { bonusesOf, type Deduction, unusedAmountOf } from './Bonus';
import { bonusScenarios } from './scenarios';

const deductionRecord = ({ time, type, amount, remaining, total, ...deduction }: Deduction) => ({
  ...deduction,
  deductType: type,
  amountTotal: total.toString(),
  lossAmount: amount.toString(),
  amountDeducted: amount.toString(),
  bonusRemaining: remaining.toString(),
  createdAt: time,
});

/** Lists what a bonus or coupon has paid, newest first. */
const listDeductions =
  (list: 'bonusDeductions' | 'couponDeductions') =>
  ({ exchange, account, query }: SignedInCall) => {
    const page = readPage(query, { sizeField: 'size', hasPageInfo: true });
    const all = bonusesOf(exchange, account)[list].toReversed();
    return {
      total: all.length,
      current: page.number,
      pages: page.pageCountOf(all),
      size: page.size,
      list: page.of(all).map(deductionRecord),
    };
  };

const signedIn = (path: string, handle: (call: SignedInCall) => unknown) =>
  forSignedIn('GET', `/futures/api/api/${path}`, handle);

/** Money from the exchange to trade with, and coupons that pay fees. */
export const bonuses: SandboxFeature = {
  routes: [
    signedIn('bonus/get_active_bonus', ({ exchange, account }) => bonusRecord(exchange, account)),
    signedIn('coupon_deduction/get_active_coupon', ({ exchange, account }) => {
      const { coupon } = bonusesOf(exchange, account);
      return coupon && unusedAmountOf(coupon).gt(0) ? couponRecord(coupon) : null;
    }),
    signedIn('bonus/get_deduction_summary', listDeductions('bonusDeductions')),
    signedIn('coupon_deduction/get_deduction_summary', listDeductions('couponDeductions')),
  ],
  scenarios: bonusScenarios,
  everySecond: endExpiredBonuses,
};
