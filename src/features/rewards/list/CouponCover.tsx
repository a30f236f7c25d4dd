import { isTradingFundsType } from '@/lib/rewards';
import { ShrinkText } from '@/ui-kit/ShrinkText/ShrinkText';
import type { Coupon } from '../Coupon';
import { valueText } from '../couponTexts';
import './couponCover.css';

/**
 * Picture of a ticket with the coupon's value. The colour distinguishes trial funds from
 * deductions.
 */
export const CouponCover = ({ coupon }: { readonly coupon: Coupon }) => (
  <div className="coupon-cover" data-kind={isTradingFundsType(coupon.type) ? 'trial' : 'deduction'}>
    <ShrinkText className="max-w-full font-bold text-28 tabular-nums">
      <bdi>{valueText(coupon)}</bdi>
    </ShrinkText>
    <span className="font-semibold text-12 opacity-75">USDT</span>
  </div>
);
