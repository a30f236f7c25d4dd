import { useQuery } from '@tanstack/react-query';
import type { Contract } from '@/data/futures/account';
import { feeCouponQuery, feePaidBy } from '@/data/futures/orders';
import type { Figure } from '@/lib/futures';
import { useText } from '@/texts';
import { LabelFigure } from '@/ui-kit/LabelFigure/LabelFigure';
import { figureTexts } from '../form/figureTexts';

interface FeeRowProps {
  readonly fee: Figure;
  readonly contract: Contract;
  /** A bonus pays in its own way: coupons are for the user's own money. */
  readonly takesCoupon: boolean;
}

/** What trading costs, and what a coupon takes over of it. */
export function FeeRow({ fee, contract, takesCoupon }: FeeRowProps) {
  const t = useText();
  const { money } = figureTexts(contract, t);
  const coupon = useQuery({ ...feeCouponQuery, enabled: takesCoupon }).data;
  const paid = takesCoupon && coupon && fee ? feePaidBy(coupon, fee) : null;
  if (!fee || !paid?.gt(0)) return <LabelFigure label={t('trade_estFee')} value={money(fee)} />;
  return (
    <>
      <LabelFigure
        label={t('trade_estFee')}
        value={
          <>
            {money(fee.minus(paid))} <s className="text-tertiary">{money(fee)}</s>
          </>
        }
      />
      <LabelFigure
        label={t('trade_trialEstDeduct')}
        value={money(paid)}
        valueClassName="text-accent"
      />
    </>
  );
}
