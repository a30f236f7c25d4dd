/*
 * Leads the user through a purchase, one step at a time. useBuyingForm holds the state, and its
 * currentStep selects the component shown between the step indicator and the questions. That
 * component and the action bar in the footer share the same form object, so input in one is
 * available to the other. Opening the screen also triggers the notice about a payment that was
 * interrupted earlier.
 */
import { push, type ScreenProps } from '@/navigation';
import { useReloadVisibleData } from '@/net/http';
import { useText } from '@/texts';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { NavigationBarAction } from '@/ui-kit/NavigationBar/NavigationBarAction';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { useScrollToTopOnStep } from '@/ui-kit/StepIndicator/useScrollToTopOnStep';
import { ActionBar } from '../form/ActionBar';
import { Faq } from '../form/Faq';
import { PaymentStep } from '../form/PaymentStep';
import { QuoteCard } from '../form/QuoteCard';
import { ServiceStep } from '../form/ServiceStep';
import { StepIndicator } from '../form/StepIndicator';
import { useBuyingForm } from '../form/useBuyingForm';
import { useInterruptedPaymentNotice } from '../payment/interruptedPayment';

/**
 * The keys are the values of currentStep; a new step needs an entry here, with a component that
 * works from the form alone.
 */
const STEPS = {
  selectService: ServiceStep,
  thirdPartyPayment: PaymentStep,
  paymentDetail: QuoteCard,
};

/** Lets the user buy coins for money from an external provider. */
export function BuyingScreen({ onDepositSuccess }: ScreenProps<'/buyCryptoScreen'>) {
  const t = useText();
  const form = useBuyingForm(onDepositSuccess);
  const { currentStep } = form;
  useInterruptedPaymentNotice();
  const top = useScrollToTopOnStep(currentStep);
  const Step = STEPS[currentStep];
  // The key of Faq changes only between selectService and the later steps. React therefore
  // recreates it, dropping its state, when the first step is left or reached again, but keeps it
  // between thirdPartyPayment and paymentDetail.
  return (
    <PageFrame
      onRefresh={useReloadVisibleData()}
      bar={
        <NavigationBar
          title={t('assets_title')}
          trailing={
            <NavigationBarAction
              label={t('assets_ordersRecords')}
              onClick={() => push('/buyCryptoOrderList')}
            />
          }
        />
      }
      footer={<ActionBar form={form} />}
    >
      <div ref={top} className="space-y-4 pt-2">
        <StepIndicator current={currentStep} />
        <Step form={form} />
        <Faq
          key={String(currentStep === 'selectService')}
          isFoldable={currentStep !== 'selectService'}
        />
      </div>
    </PageFrame>
  );
}
