import { useQueryClient } from '@tanstack/react-query';
import { isFreeOrTell } from '@/data/sending';
import { formatDecimal } from '@/lib/numbers';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { LabelFigure } from '@/ui-kit/LabelFigure/LabelFigure';
import { LinkText } from '@/ui-kit/LinkText/LinkText';
import { moveCoin } from '@/views/assets';
import { usdt } from '../../usdt';
import type { FirstTopUp } from './useFirstTopUp';
import { APPLICATION } from './useOpening';

interface PaymentBarProps {
  readonly topUp: FirstTopUp;
  readonly isBusy: boolean;
  /** Undefined while the form isn't complete. */
  readonly onPay: (() => void) | undefined;
  readonly onBack?: () => void;
}

/** What the account has, and the button that takes from it what stands on it. */
export function PaymentBar({ topUp, isBusy, onPay, onBack }: PaymentBarProps) {
  const t = useText();
  const { balance, costs } = topUp;
  const total = usdt(costs?.total);
  return (
    <div className="space-y-3">
      {balance && total && costs?.total.gt(balance) && <Shortfall amount={total} />}
      <LabelFigure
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
          // Who has gone a step back from a late answer, and on again, hears what it waits for.
          hearsTaps={isBusy}
          onClick={isBusy ? () => isFreeOrTell(APPLICATION) : onPay}
        />
      </div>
    </div>
  );
}

/** The account has less than it costs: more can be deposited. */
function Shortfall({ amount }: { readonly amount: string }) {
  const t = useText();
  const client = useQueryClient();
  const deposit = t('cards_deposit');
  return (
    <p className="text-12 text-warning">
      <LinkText
        text={t('cards_depositFirst', { deposit, amount })}
        links={[{ text: deposit, onClick: () => void moveCoin(client, 'deposit', 'USDT') }]}
      />
    </p>
  );
}
