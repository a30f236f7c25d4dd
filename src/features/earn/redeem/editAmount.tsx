/*
 * Opens a sheet in which the user changes the amount to redeem from one position. The form keeps
 * the text locally and hands over a parsed amount only on saving, which closes the sheet and
 * resolves the promise.
 */
import { useState } from 'react';
import type { EarnPosition } from '@/data/earn';
import type { Decimal } from '@/lib/decimal';
import { l10nTranslate, useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { parseRedeemAmount, RedeemAmountField } from './RedeemAmountField';

/** Resolves to undefined if the user closes the sheet without saving. */
export const editAmount = (position: EarnPosition, currentAmount: Decimal | null) =>
  openSheet<Decimal>({
    title: l10nTranslate('assets_editBalance'),
    // `close` takes the new amount, so it can serve directly as `onDone`.
    content: (close) => (
      <AmountForm position={position} currentAmount={currentAmount} onDone={close} />
    ),
  });

interface AmountFormProps {
  readonly position: EarnPosition;
  readonly currentAmount: Decimal | null;
  readonly onDone: (amount: Decimal) => void;
}

function AmountForm({ position, currentAmount, onDone }: AmountFormProps) {
  const t = useText();
  // Starts with the present amount, or empty if there is none. Later changes of the prop don't
  // replace what was typed.
  const [typed, setTyped] = useState(currentAmount?.toString() ?? '');
  // Parsed anew on each render. While it is null the save button has no handler, so `onDone` never
  // gets an invalid amount.
  const amount = parseRedeemAmount(position, typed);
  return (
    <div className="space-y-5">
      <RedeemAmountField
        position={position}
        value={typed}
        onChange={setTyped}
        placeholder={t('assets_singleMinimum')}
        totalLabel={t('assets_redeemEditTotal')}
      />
      <Button label={t('assets_save')} onClick={amount ? () => onDone(amount) : undefined} />
    </div>
  );
}
