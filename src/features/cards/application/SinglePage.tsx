/*
 * Shows the holder's fields and the costs together, and sends both in one `openCard` request.
 * There is no separate save: the body of the payment is built from the form and the payable
 * top-up. While `opening` has a review, it takes the place of the page.
 */
import { useLiveBalances } from '@/data/assets/accounts';
import { useText } from '@/texts';
import { Divider } from '@/ui-kit/Divider/Divider';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import type { CardTypeDetail, HolderFields } from './CardTypeDetail';
import { BusinessPart } from './holder/BusinessPart';
import { useHolderForm } from './holder/useHolderForm';
import { isShortHolder, shortOpeningBody } from './holderForm';
import { CostsPart } from './payment/CostsPart';
import { PaymentBar } from './payment/PaymentBar';
import { Review } from './payment/Review';
import { useFirstTopUp } from './payment/useFirstTopUp';
import { useOpening } from './payment/useOpening';
import { useCardType } from './useCardType';

interface SinglePageProps {
  readonly type: CardTypeDetail;
  /** The texts that it is opened with. */
  readonly fields: Partial<HolderFields> | undefined;
}

/** A business card in one go: the holder is made with the payment, and needs no papers. */
export function SinglePage({ type: first, fields }: SinglePageProps) {
  const t = useText();
  const type = useCardType(first);
  // `opened` passes on the texts from the caller, which may be undefined or cover only some of the
  // fields.
  const form = useHolderForm(type, { opened: fields, isShort: true });
  const topUp = useFirstTopUp(type);
  const opening = useOpening(type, topUp.clear);
  useLiveBalances('spot');
  // Has to follow all hooks. The form is held above this return, so a refused user comes back to
  // the same form once the review has ended.
  if (opening.review !== null)
    return <Review order={opening.review} onRefused={opening.endReview} />;

  const { payable } = topUp;
  // Undefined while the top-up isn't payable or the holder is incomplete, so the payment bar has
  // no action until both are ready.
  const pay =
    payable && isShortHolder(form.fields)
      ? () =>
          opening.open({
            request: 'openCard',
            topUp: payable.amount,
            body: shortOpeningBody(type, form.fields, payable),
          })
      : undefined;
  return (
    <PageFrame
      bar={<NavigationBar title={t('assets_openCardApplyTitle')} />}
      footer={<PaymentBar topUp={topUp} isBusy={opening.isBusy} onPay={pay} />}
    >
      <div className="space-y-5 py-4">
        <BusinessPart form={form} />
        <Divider />
        <CostsPart type={type} topUp={topUp} />
      </div>
    </PageFrame>
  );
}
