/*
 * Puts the holder's fields and the costs of the card on one page, with a single `openCard` request
 * for both. The card type feeds the form, the first top-up and the payment, and the payment gets
 * `topUp.clear` so that it can reset the top-up. An order number for a review switches the page to
 * the review of the holder.
 */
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

interface SinglePageApplicationProps {
  readonly type: CardTypeDetail;
  /** Initial values of the form. */
  readonly fields: Partial<HolderFields> | undefined;
}

/**
 * Application for a business card on a single page. The holder is created together with the
 * payment, and needs no identity documents.
 */
export function SinglePageApplication({ type: initialType, fields }: SinglePageApplicationProps) {
  const t = useText();
  const type = useCardType(initialType);
  // The initial values may be missing or partial, so the form can't count on finding each field in
  // them.
  const form = useHolderForm(type, { initialValues: fields, isSinglePage: true });
  const topUp = useFirstTopUp(type);
  const payment = usePayForCard(type, topUp.clear);
  useLiveBalances('spot');
  // Stays below the hooks, whose number must not change between renders. After a refusal only the
  // review is ended: there are no steps to go back to, and the form is still held here.
  if (payment.reviewOrderNo !== null)
    return <HolderReviewPage orderNo={payment.reviewOrderNo} onRefused={payment.endReview} />;

  const { payable } = topUp;
  // Built anew on each render, so the request has the fields and the amount that are currently
  // shown. Without a payable amount or a complete form, there is no action.
  const pay =
    payable && isSinglePageComplete(form.fields)
      ? () =>
          payment.pay({
            request: 'openCard',
            topUp: payable.amount,
            body: openCardBody(type, form.fields, payable),
          })
      : undefined;
  return (
    <PageFrame
      bar={<NavigationBar title={t('assets_openCardApplyTitle')} />}
      footer={<PaymentBar topUp={topUp} isBusy={payment.isBusy} onPay={pay} />}
    >
      <div className="space-y-5 py-4">
        <BusinessHolderFields form={form} />
        <Divider />
        <ApplicationCosts type={type} topUp={topUp} />
      </div>
    </PageFrame>
  );
}
