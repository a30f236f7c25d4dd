/*
 * Asks for the cost price of one deposit and sends it to the exchange. A refusal appears under the
 * field so that the user can correct the price, and success closes the sheet with `true`. Because
 * the user may leave while the request is running, both outcomes check whether the sheet is still
 * in front before choosing how to report.
 */
import { useState } from 'react';
import { useCoinLabel } from '@/data/assets/display';
import { tryParseDecimal } from '@/lib/decimal';
import { failureMessageOf } from '@/net/http';
import { useText } from '@/texts';
import { AmountField } from '@/ui-kit/AmountField/AmountField';
import { Button } from '@/ui-kit/Button/Button';
import { useBusy } from '@/ui-kit/hooks/useBusy';
import { createStillHereCheck } from '@/ui-kit/overlays/createStillHereCheck';
import type { OverlayControl } from '@/ui-kit/overlays/openOverlay';
import { Sheet } from '@/ui-kit/Sheet/Sheet';
import { sendAndShowOutcome } from '@/views/sending';
import { depositCostAction } from './coinQueries';

interface DepositCostSheetProps extends OverlayControl<true> {
  readonly coin: string;
  /** Amount of the deposit, by which the exchange identifies it. */
  readonly amount: string;
}

export function DepositCostSheet({ coin, amount, close, ...modal }: DepositCostSheetProps) {
  const t = useText();
  // Kept as typed text. The button stays disabled until it parses to a number above 0, so neither
  // an empty field nor "0" can be submitted.
  const [price, setPrice] = useState('');
  const [error, setError] = useState('');
  const { isBusy, run } = useBusy();
  // The old refusal no longer applies once the price changes.
  const change = (next: string) => {
    setPrice(next);
    setError('');
  };
  const submit = () =>
    run(async () => {
      // Must be created before the request, as it captures the place the user is at now.
      const isStillHere = createStillHereCheck();
      await sendAndShowOutcome(depositCostAction(coin, price, amount), {
        onRefused(refusal, { showMessage }) {
          const reason = failureMessageOf(refusal);
          if (isStillHere()) setError(reason);
          else showMessage(reason);
        },
        // If the sheet is still here, its closing is confirmation enough; otherwise a message
        // tells the user that it worked.
        onPlaced(_outcome, { showMessage }) {
          if (!isStillHere()) showMessage(t('sending_done'), 'success');
          close(true);
        },
      });
    });
  return (
    <Sheet
      {...modal}
      title={t('assets_transactionCostModifierTitle')}
      footer={
        <Button
          label={t('assets_confirm')}
          disabled={!tryParseDecimal(price)?.gt(0)}
          loading={isBusy}
          onClick={submit}
        />
      }
    >
      <AmountField
        label={`${t('assets_transactionCostModifierSubTitle')} (${useCoinLabel(coin)})`}
        value={price}
        onChange={change}
        decimals={8}
        unit="USDT"
        placeholder={t('assets_pleaseInput')}
        error={error}
      />
      <div className="mt-4 whitespace-pre-line text-12 text-secondary leading-relaxed">
        <p className="font-medium text-primary">{t('assets_transactionCostModifierDescTitle')}</p>
        {t('assets_transactionCostModifierDescContent')}
      </div>
    </Sheet>
  );
}
