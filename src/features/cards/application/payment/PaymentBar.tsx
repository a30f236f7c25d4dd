import { useQueryClient } from '@tanstack/react-query';
import { canSendOrNotify } from '@/data/sending';
import { formatDecimal } from '@/lib/numbers';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { LabelledValue } from '@/ui-kit/LabelledValue/LabelledValue';
import { LinkText } from '@/ui-kit/LinkText/LinkText';
import { openDepositOrWithdrawal } from '@/views/assets';
import { formatUsdt } from '../../formatUsdt';
import type { FirstTopUp } from './useFirstTopUp';
import { APPLICATION_KEY } from './usePayForCard';

interface PaymentBarProps {
  readonly topUp: FirstTopUp;
  readonly isBusy: boolean;
  /** Undefined while the form is incomplete. */
  readonly onPay: (() => void) | undefined;
  readonly onBack?: () => void;
}

/** Balance of the account, and the button that pays the total. */
export function PaymentBar({ topUp, isBusy, onPay, onBack }: PaymentBarProps) {
  const t = useText();
  const { balance, costs } = topUp;
  const total = formatUsdt(costs?.total);
  return (
    <div className="space-y-3">
      {balance && total && costs?.total.gt(balance) && (
        <InsufficientBalanceNotice requiredAmount={total} />
      )}
      <LabelledValue
        label={t('assets_rechargeAccountBalance')}
        value={balance && `${formatDecimal(balance, 6, { trimZeros: true })} USDT`}
      />
      <div className="flex gap-3">
        {onBack && (
          <Button
            kind="outlined"
            fit="loose"
            label={t('assets_previousStep')}
            onClick={isBusy ? undefined : onBack}
          />
        )}
        <Button
          label={total ? t('cards_pay', { amount: total }) : t('assets_payment')}
          loading={isBusy}
          // The user can leave this step while the response is late, and come back. A tap then
          // shows which payment is still being checked.
          loadingButTappable={isBusy}
          onClick={isBusy ? () => canSendOrNotify(APPLICATION_KEY) : onPay}
        />
      </div>
    </div>
  );
}

/** Tells the user that the balance is too low, and offers to deposit more. */
function InsufficientBalanceNotice({ requiredAmount }: { readonly requiredAmount: string }) {
  const t = useText();
  const client = useQueryClient();
  const deposit = t('cards_deposit');
  return (
    <p className="text-12 text-warning">
      <LinkText
        text={t('cards_depositFirst', { deposit, amount: requiredAmount })}
        links={[
          { text: deposit, onClick: () => void openDepositOrWithdrawal(client, 'deposit', 'USDT') },
        ]}
      />
    </p>
  );
}
