import { useQuery } from '@tanstack/react-query';
import type { Contract } from '@/data/futures/account';
import { feeCouponQuery, feePaidBy } from '@/data/futures/orders';
import type { NullableDecimal } from '@/lib/futures';
import { useText } from '@/texts';
import { LabelledValue } from '@/ui-kit/LabelledValue/LabelledValue';
import { createOrderFormatters } from '../form/createOrderFormatters';

interface FeeRowProps {
  readonly fee: NullableDecimal;
  readonly contract: Contract;
  /**
   * Whether a coupon can pay part of the fee. Coupons don't apply to orders that a bonus pays for.
   */
  readonly takesCoupon: boolean;
}

/** Estimated trading fee, and the part of it that a coupon pays. */
export function FeeRow({ fee, contract, takesCoupon }: FeeRowProps) {
  const t = useText();
  const { money } = createOrderFormatters(contract, t);
  const coupon = useQuery({ ...feeCouponQuery, enabled: takesCoupon }).data;
  const paidByCoupon = takesCoupon && coupon && fee ? feePaidBy(coupon, fee) : null;
  if (!fee || !paidByCoupon?.gt(0))
    return <LabelledValue label={t('trade_estFee')} value={money(fee)} />;
  return (
    <>
      <LabelledValue
        label={t('trade_estFee')}
        value={
          <>
            {money(fee.minus(paidByCoupon))} <s className="text-tertiary">{money(fee)}</s>
          </>
        }
      />
      <LabelledValue
        label={t('trade_trialEstDeduct')}
        value={money(paidByCoupon)}
        valueClassName="text-accent"
      />
    </>
  );
}
