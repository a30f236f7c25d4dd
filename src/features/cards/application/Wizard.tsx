/*
 * Shows one step at a time, chosen by `place`: the holder's steps come first, and the place after
 * the last of them is the payment. All state is held in this component and handed down to the
 * parts, so it outlives the step that shows it. Leaving the last holder step goes through `save`,
 * which moves to the payment by its callback. A review from `opening` covers everything until it
 * ends.
 */
import { type ComponentType, useState } from 'react';
import { useLiveBalances } from '@/data/assets/accounts';
import { HOLDER_STATUS, isInReview } from '@/lib/cards';
import { useText } from '@/texts';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { useBackHandler } from '@/ui-kit/overlays/useBackHandler';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { StepIndicator } from '@/ui-kit/StepIndicator/StepIndicator';
import { useStepStart } from '@/ui-kit/StepIndicator/useStepStart';
import { TipsBar } from '@/ui-kit/TipsBar/TipsBar';
import { TwoButtonBar } from '@/ui-kit/TwoButtonBar/TwoButtonBar';
import type { CardTypeDetail, HolderFields } from './CardTypeDetail';
import { type HolderForm, useHolderForm } from './holder/useHolderForm';
import { useSaveHolder } from './holder/useSaveHolder';
import { openingBody } from './holderForm';
import { CostsPart } from './payment/CostsPart';
import { PaymentBar } from './payment/PaymentBar';
import { Review } from './payment/Review';
import { useFirstTopUp } from './payment/useFirstTopUp';
import { useOpening } from './payment/useOpening';
import { useCardType } from './useCardType';

/** A step that asks who the holder is. */
export interface HolderStep {
  /** The key of its name. */
  readonly title: string;
  readonly Part: ComponentType<{ form: HolderForm }>;
  /**
   * Used twice: for the button of the step itself, and for all steps together before the payment.
   */
  readonly isComplete: (fields: HolderFields) => boolean;
}

interface WizardProps {
  readonly type: CardTypeDetail;
  readonly steps: readonly HolderStep[];
  readonly isPersonal?: boolean;
}

/** First who gets the card, in one step or two, then the payment. Nothing that was written is lost on the way back. */
export function Wizard({ type: first, steps, isPersonal = false }: WizardProps) {
  const t = useText();
  const type = useCardType(first);
  const form = useHolderForm(type, { isPersonal });
  const topUp = useFirstTopUp(type);
  // Gets `topUp.clear`, so the opening can reset the amount that the costs part and the payment
  // bar share.
  const opening = useOpening(type, topUp.clear);
  const [place, setPlace] = useState(0);
  // For a single step this sets `place` to 1, one past the end of `steps`, which means the
  // payment.
  const save = useSaveHolder(form, () => setPlace(steps.length));
  useLiveBalances('spot');

  const top = useStepStart(place);
  const goBack = () => setPlace((now) => now - 1);
  // Takes over the back action only if there is an earlier step and no review is shown. At place
  // 0, `goBack` would lead to -1.
  useBackHandler(place > 0 && opening.review === null, goBack);

  // Placed after the hooks, since an earlier return would change which hooks run between renders.
  if (opening.review !== null) {
    const correct = async () => {
      // Waits for the review to end before going to the first step, so a failure here leaves
      // `place` unchanged.
      await opening.endReview();
      setPlace(0);
    };
    return <Review order={opening.review} onRefused={correct} />;
  }

  // There is no entry for the payment's place, so `step` is undefined there, and the footer and
  // the content switch to the payment.
  const step = steps[place];
  // With two steps, place 0 leads to 1, and place 1 saves the holder instead of counting on.
  const next = place < steps.length - 1 ? () => setPlace(place + 1) : save;
  const { payable } = topUp;
  // Looks at each step again, as the body is made from the fields of all of them. Until then the
  // payment bar gets no action.
  const pay =
    payable && steps.every(({ isComplete }) => isComplete(form.fields))
      ? () =>
          opening.open({
            request: 'openCardRecharge',
            topUp: payable.amount,
            body: openingBody(type, form.fields, payable),
          })
      : undefined;
  return (
    <PageFrame
      bar={
        <NavigationBar
          title={t('assets_openCardApplyTitle')}
          onBack={place > 0 ? goBack : undefined}
        />
      }
      footer={
        step ? (
          <TwoButtonBar
            {...(place > 0 && {
              secondary: { label: t('assets_previousStep'), onClick: goBack, 'data-way-out': true },
            })}
            primary={{
              label: t('assets_nextStep'),
              onClick: step.isComplete(form.fields) ? next : undefined,
            }}
          />
        ) : (
          <PaymentBar topUp={topUp} isBusy={opening.isBusy} onPay={pay} onBack={goBack} />
        )
      }
    >
      <div ref={top} className="space-y-5 py-4">
        <ReviewBanner type={type} />
        <StepIndicator
          steps={[...steps.map(({ title }) => t(title)), t('assets_cardRecharge')]}
          current={place}
        />
        {step ? <step.Part form={form} /> : <CostsPart type={type} topUp={topUp} />}
      </div>
    </PageFrame>
  );
}

/** Tells whoever comes back to their papers how the review of them stands. */
function ReviewBanner({ type }: Pick<WizardProps, 'type'>) {
  const t = useText();
  const status = type.holderCardVo?.status;
  if (isInReview(status)) return <TipsBar>{t('assets_holderInfoUnderReview')}</TipsBar>;
  // Other statuses, such as that of an approved holder, need no message.
  if (status !== HOLDER_STATUS.rejected) return null;
  return <TipsBar>{t('assets_createHolderFailed')}</TipsBar>;
}
