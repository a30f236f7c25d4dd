/*
 * Draws the purchase steps in a row, in the order of BUY_CRYPTO_STEPS, and highlights the current
 * one. It displays progress and offers no way to change the step.
 */
import { Check } from 'lucide-react';
import { useText } from '@/texts';
import { Icon } from '@/ui-kit/Icon';
import { BUY_CRYPTO_STEPS, type BuyCryptoStep } from './buyingForm';

/**
 * Text keys, not finished titles. The Record type makes a step without a title a type error.
 */
const TITLES: Readonly<Record<BuyCryptoStep, string>> = {
  selectService: 'assets_stepSelectService',
  thirdPartyPayment: 'assets_stepThirdPartyPayment',
  paymentDetail: 'assets_stepPaymentDetail',
};

export function StepIndicator({ current }: { readonly current: BuyCryptoStep }) {
  const t = useText();
  // Steps before this index get a check mark, the others their number. For thirdPartyPayment the
  // index is 1, so the row reads check, 2, 3.
  const currentIndex = BUY_CRYPTO_STEPS.indexOf(current);
  return (
    <ol className="grid grid-cols-3 rounded-xl bg-surface p-1">
      {BUY_CRYPTO_STEPS.map((step, index) => {
        const isCurrent = step === current;
        return (
          <li
            key={step}
            aria-current={isCurrent ? 'step' : undefined}
            className={`flex flex-col items-center gap-1 rounded-lg px-1 py-2 text-center text-12 ${isCurrent ? 'bg-highlight font-semibold' : 'font-medium text-secondary'}`}
          >
            <span
              className={`grid size-5.5 place-items-center rounded-full text-12 tabular-nums ${isCurrent ? 'bg-strong text-on-strong' : 'bg-fill-strong'}`}
            >
              {index < currentIndex ? <Icon icon={Check} size={14} /> : index + 1}
            </span>
            {t(TITLES[step])}
          </li>
        );
      })}
    </ol>
  );
}
