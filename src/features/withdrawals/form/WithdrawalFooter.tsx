/*
 * Shows the fee and the arriving amount above the button that continues. All figures come from the
 * `WithdrawalAmount` passed in. Where `canAddFee` is set, the footer also offers the amount with
 * the fee added and applies it through `switchTo` once confirmed; `PaymentForm` leaves this off.
 */
import { ArrowLeftRight } from 'lucide-react';
import { useCoinLabel } from '@/data/assets/display';
import { toDecimalOrZero } from '@/lib/decimal';
import { arrivingAmount } from '@/lib/withdrawals';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { Icon } from '@/ui-kit/Icon';
import { LabelledValue } from '@/ui-kit/LabelledValue/LabelledValue';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { amountText } from './amountText';
import { confirmAmountWithFee } from './confirmAmountWithFee';
import type { WithdrawalAmount } from './useWithdrawalAmount';

interface WithdrawalFooterProps {
  coin: string;
  amountField: WithdrawalAmount;
  /** Whether to offer adding the fee, so that the typed amount arrives in full. */
  canAddFee?: boolean;
  /** Undefined while the form is incomplete. */
  onSend: (() => void) | undefined;
}

/** Fee, amount that arrives, and the button to continue. */
export function WithdrawalFooter({
  coin,
  amountField,
  canAddFee = false,
  onSend,
}: WithdrawalFooterProps) {
  const t = useText();
  const unit = useCoinLabel(coin);
  const { terms, arriving, maxAmount } = amountField;
  // An amount above the maximum isn't offered, as it would only lead to an error: with a maximum
  // of 10, 10 is kept and 10.1 becomes null. While the maximum is unknown there is no offer
  // either.
  const switchedAmount =
    amountField.switchedAmount && maxAmount?.gte(amountField.switchedAmount)
      ? amountField.switchedAmount
      : null;
  // Worked out from the terms instead of repeating the typed amount, so the label tells what
  // really arrives. Null disables the button, which turns invisible but keeps its place.
  const switchedArriving = switchedAmount
    ? arrivingAmount(toDecimalOrZero(switchedAmount), terms)
    : null;
  async function switchAmount() {
    if (!switchedAmount || !switchedArriving || !terms.fee) return;
    // Captured before the dialog opens. The amount confirmed there is the one passed to
    // `switchTo`, even if the form renders again in the meantime; declining leaves the typed
    // amount alone.
    const change = { amount: switchedAmount, arriving: switchedArriving, fee: terms.fee, unit };
    if (await confirmAmountWithFee(change)) amountField.switchTo(switchedAmount);
  }
  return (
    <footer className="shrink-0 border-t bg-page supports-[animation-timeline:scroll()]:border-t-0 px-4 pt-2 pb-[max(16px,var(--inset-bottom))]">
      <LabelledValue label={t('assets_dwNetworkFee')} value={amountText(terms.fee, unit)} />
      <LabelledValue
        size="large"
        label={t('assets_dwActualArrival')}
        value={amountText(arriving, unit)}
      />
      {canAddFee && (
        <PressableSurface
          onClick={switchAmount}
          disabled={!switchedArriving}
          className="touch-target ms-auto flex min-h-6 items-center gap-1.5 rounded text-12 text-secondary disabled:invisible"
        >
          {t('assets_changeToRealAmount')}
          <bdi className="tabular-nums">{amountText(switchedArriving, unit)}</bdi>
          <Icon icon={ArrowLeftRight} size={14} />
        </PressableSurface>
      )}
      <Button label={t('assets_dwWithdraw')} onClick={onSend} className="mt-2" />
    </footer>
  );
}
