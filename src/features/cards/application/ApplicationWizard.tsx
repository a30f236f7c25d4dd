/*
 * Leads through the holder's steps and the payment with a single counter: a `stepIndex` below
 * `steps.length` is a step for the holder, and `steps.length` itself is the payment. The form, the
 * top-up and the payment are held here, above the steps, so changing the step doesn't reset them.
 * The last holder step saves the holder, and the callback of that save moves on to the payment.
 * While the payment has a review order number, the review page replaces the whole wizard.
 */
import { type ComponentType, useState } from 'react';
import { useLiveBalances } from '@/data/assets/accounts';
import { HOLDER_STATUS, isInReview } from '@/lib/cards';
import { useText } from '@/texts';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { useBackHandler } from '@/ui-kit/overlays/useBackHandler';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { StepIndicator } from '@/ui-kit/StepIndicator/StepIndicator';
import { useScrollToTopOnStep } from '@/ui-kit/StepIndicator/useScrollToTopOnStep';
import { TipsBar } from '@/ui-kit/TipsBar/TipsBar';
import { TwoButtonBar } from '@/ui-kit/TwoButtonBar/TwoButtonBar';
import type { CardTypeDetail, HolderFields } from './CardTypeDetail';
import { type HolderForm, useHolderForm } from './holder/useHolderForm';
import { useSaveHolder } from './holder/useSaveHolder';
import { openCardRechargeBody } from './holderForm';
import { ApplicationCosts } from './payment/ApplicationCosts';
import { HolderReviewPage } from './payment/HolderReviewPage';
import { PaymentBar } from './payment/PaymentBar';
import { useFirstTopUp } from './payment/useFirstTopUp';
import { usePayForCard } from './payment/usePayForCard';
import { useCardType } from './useCardType';

/** Step for the holder's data. */
export interface HolderStep {
  /** Text key of the step's name. */
  readonly title: string;
  readonly Fields: ComponentType<{ form: HolderForm }>;
  /**
   * Enables the button for the next step, and is checked again for all steps before the payment.
   */
  readonly isComplete: (fields: HolderFields) => boolean;
}

interface ApplicationWizardProps {
  readonly type: CardTypeDetail;
  readonly steps: readonly HolderStep[];
  readonly isPersonal?: boolean;
}

/**
 * Application for a card in several steps: first the holder's data, then the payment. Going back
 * keeps everything that was typed.
 */
export function ApplicationWizard({
  type: initialType,
  steps,
  isPersonal = false,
}: ApplicationWizardProps) {
  const t = useText();
  // The hooks and parts below take this card type, not the one from the props.
  const type = useCardType(initialType);
  const form = useHolderForm(type, { isPersonal });
  const topUp = useFirstTopUp(type);
  const payment = usePayForCard(type, topUp.clear);
  const [stepIndex, setStepIndex] = useState(0);
  // With two steps this sets the index to 2, where `steps[2]` is undefined and the payment is
  // shown.
  const save = useSaveHolder(form, () => setStepIndex(steps.length));
  useLiveBalances('spot');

  const top = useScrollToTopOnStep(stepIndex);
  // Has no lower limit of its own. On the holder's steps, its callers offer it only if `stepIndex`
  // is above 0.
  const goBack = () => setStepIndex((index) => index - 1);
  // Inactive on the first step, which has no step before it, and during a review, which has its
  // own way out.
  useBackHandler(stepIndex > 0 && payment.reviewOrderNo === null, goBack);

  // This return has to stay below all hooks, as React needs the same hooks on each render. The
  // comparison with null means that even an empty order number shows the review.
  if (payment.reviewOrderNo !== null) {
    const correctHolder = async () => {
      // Ends the review before the step changes. If that fails, the step stays as it is.
      await payment.endReview();
      setStepIndex(0);
    };
    return <HolderReviewPage orderNo={payment.reviewOrderNo} onRefused={correctHolder} />;
  }

  // Undefined at the payment, which is how the footer and the content below tell it from a holder
  // step.
  const step = steps[stepIndex];
  const next = stepIndex < steps.length - 1 ? () => setStepIndex(stepIndex + 1) : save;
  const { payable } = topUp;
  // Stays undefined until there is a payable top-up and each step is complete, not just the last
  // one, because the request carries the fields of all steps.
  const pay =
    payable && steps.every(({ isComplete }) => isComplete(form.fields))
      ? () =>
          payment.pay({
            request: 'openCardRecharge',
            topUp: payable.amount,
            body: openCardRechargeBody(type, form.fields, payable),
          })
      : undefined;
  return (
    <PageFrame
      bar={
        <NavigationBar
          title={t('assets_openCardApplyTitle')}
          onBack={stepIndex > 0 ? goBack : undefined}
        />
      }
      footer={
        step ? (
          <TwoButtonBar
            {...(stepIndex > 0 && {
              secondary: {
                label: t('assets_previousStep'),
                onClick: goBack,
                'data-leave-button': true,
              },
            })}
            primary={{
              label: t('assets_nextStep'),
              onClick: step.isComplete(form.fields) ? next : undefined,
            }}
          />
        ) : (
          <PaymentBar topUp={topUp} isBusy={payment.isBusy} onPay={pay} onBack={goBack} />
        )
      }
    >
      <div ref={top} className="space-y-5 py-4">
        <ReviewBanner type={type} />
        <StepIndicator
          steps={[...steps.map(({ title }) => t(title)), t('assets_cardRecharge')]}
          current={stepIndex}
        />
        {step ? <step.Fields form={form} /> : <ApplicationCosts type={type} topUp={topUp} />}
      </div>
    </PageFrame>
  );
}

/** Tells the user if the holder is under review or was rejected. */
function ReviewBanner({ type }: Pick<ApplicationWizardProps, 'type'>) {
  const t = useText();
  const status = type.holderCardVo?.status;
  if (isInReview(status)) return <TipsBar>{t('assets_holderInfoUnderReview')}</TipsBar>;
  // A card type without a holder has no status, so it never shows the message about a rejection.
  if (status !== HOLDER_STATUS.rejected) return null;
  return <TipsBar>{t('assets_createHolderFailed')}</TipsBar>;
}
