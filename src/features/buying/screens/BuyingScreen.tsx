import { type PageArguments, push } from '@/navigation';
import { useReloadShown } from '@/net/http';
import { useText } from '@/texts';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { NavigationBarAction } from '@/ui-kit/NavigationBar/NavigationBarAction';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { useStepStart } from '@/ui-kit/StepIndicator/useStepStart';
import { ActionBar } from '../form/ActionBar';
import { Faq } from '../form/Faq';
import { PaymentStep } from '../form/PaymentStep';
import { QuoteCard } from '../form/QuoteCard';
import { ServiceStep } from '../form/ServiceStep';
import { StepIndicator } from '../form/StepIndicator';
import { useBuying } from '../form/useBuying';
import { useLostPayment } from '../payment/openPayment';

const STEPS = {
  selectService: ServiceStep,
  thirdPartyPayment: PaymentStep,
  paymentDetail: QuoteCard,
};

/** Coins for money, from a provider outside the exchange. */
export function BuyingScreen({ onDepositSuccess }: PageArguments<'/buyCryptoScreen'>) {
  const t = useText();
  const buying = useBuying(onDepositSuccess);
  const { currentStep } = buying;
  useLostPayment();
  const top = useStepStart(currentStep);
  const Step = STEPS[currentStep];
  return (
    <PageFrame
      onRefresh={useReloadShown()}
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
      footer={<ActionBar buying={buying} />}
    >
      <div ref={top} className="space-y-4 pt-2">
        <StepIndicator current={currentStep} />
        <Step buying={buying} />
        <Faq
          key={String(currentStep === 'selectService')}
          folds={currentStep !== 'selectService'}
        />
      </div>
    </PageFrame>
  );
}
