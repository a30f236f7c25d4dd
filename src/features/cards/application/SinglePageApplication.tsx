import { useLiveBalances } from '@/data/assets/accounts';
import { useText } from '@/texts';
import { Divider } from '@/ui-kit/Divider/Divider';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import type { CardTypeDetail, HolderFields } from './CardTypeDetail';
import { BusinessHolderFields } from './holder/BusinessHolderFields';
import { useHolderForm } from './holder/useHolderForm';
import { isSinglePageComplete, openCardBody } from './holderForm';
import { ApplicationCosts } from './payment/ApplicationCosts';
import { HolderReviewPage } from './payment/HolderReviewPage';
import { PaymentBar } from './payment/PaymentBar';
import { useFirstTopUp } from './payment/useFirstTopUp';
import { usePayForCard } from './payment/usePayForCard';
import { useCardType } from './useCardType';

interface SinglePageProps {
  readonly type: CardTypeDetail;
  /** Initial values of the form. */
  readonly fields: Partial<HolderFields> | undefined;
}

/**
 * Application for a business card on a single page. The holder is created together with the
 * payment, and needs no identity documents.
 */
export function SinglePageApplication({ type: first, fields }: SinglePageProps) {
  const t = useText();
  const type = useCardType(first);
  const form = useHolderForm(type, { opened: fields, isShort: true });
  const topUp = useFirstTopUp(type);
  const opening = usePayForCard(type, topUp.clear);
  useLiveBalances('spot');
  if (opening.review !== null)
    return <HolderReviewPage order={opening.review} onRefused={opening.endReview} />;

  const { payable } = topUp;
  const pay =
    payable && isSinglePageComplete(form.fields)
      ? () =>
          opening.open({
            request: 'openCard',
            topUp: payable.amount,
            body: openCardBody(type, form.fields, payable),
          })
      : undefined;
  return (
    <PageFrame
      bar={<NavigationBar title={t('assets_openCardApplyTitle')} />}
      footer={<PaymentBar topUp={topUp} isBusy={opening.isBusy} onPay={pay} />}
    >
      <div className="space-y-5 py-4">
        <BusinessHolderFields form={form} />
        <Divider />
        <ApplicationCosts type={type} topUp={topUp} />
      </div>
    </PageFrame>
  );
}
