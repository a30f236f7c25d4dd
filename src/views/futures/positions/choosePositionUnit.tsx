/*
 * Opens a sheet with the two coins of a contract and saves the chosen one as the unit for position
 * sizes. `choosePositionUnit` finds the contract first, because the sheet needs its coin names and
 * the request needs the contract itself. `Units` keeps the choice to itself until it is confirmed;
 * a placed request then updates the cached unit and closes the sheet.
 */
import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import {
  type Contract,
  type FuturesPosition,
  type PositionUnit,
  setPositionUnitAction,
  updateCachedPositionUnit,
  usePositionUnit,
} from '@/data/futures/account';
import { l10nTranslate, useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { ChoiceButton } from '@/ui-kit/ChoiceButton/ChoiceButton';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { sendAndShowOutcome } from '@/views/sending';
import { findContractOrNotify } from '../sheets/findContractOrNotify';

const UNITS = ['base', 'quote'] as const;

/** Lets the user choose the coin in which the size of positions is displayed. */
export async function choosePositionUnit({ symbol }: FuturesPosition) {
  const contract = findContractOrNotify(symbol);
  if (!contract) return;
  await openSheet<void>({
    title: l10nTranslate('trade_choosePositionUnit'),
    content: (close) => <Units contract={contract} onDone={() => close()} />,
  });
}

interface UnitsProps {
  readonly contract: Contract;
  readonly onDone: () => void;
}

function Units({ contract, onDone }: UnitsProps) {
  const t = useText();
  const client = useQueryClient();
  const currentUnit = usePositionUnit();
  // Null until the user taps a coin. Until then the highlight follows the current unit, even if
  // that changes while the sheet is open.
  const [selectedUnit, selectUnit] = useState<PositionUnit | null>(null);
  const displayedUnit = selectedUnit ?? currentUnit;
  async function confirm() {
    // Without a tap there is nothing to send. Tapping the unit that is already in use still sends
    // a request.
    if (!selectedUnit) return onDone();
    const outcome = await sendAndShowOutcome(setPositionUnitAction(contract, selectedUnit));
    // With another outcome, or none, the sheet stays open and keeps the selection, so the user can
    // confirm again.
    if (outcome?.kind !== 'placed') return;
    updateCachedPositionUnit(client, selectedUnit);
    onDone();
  }
  return (
    <div className="space-y-4">
      <div className="grid grid-cols-2 gap-3">
        {UNITS.map((unit) => (
          <ChoiceButton
            key={unit}
            selected={unit === displayedUnit}
            onClick={() => selectUnit(unit)}
            className="h-11 rounded-[10px] border text-14"
          >
            {contract[unit]}
          </ChoiceButton>
        ))}
      </div>
      <p className="text-12 text-secondary">{t('trade_choosePositionUnitTips1')}</p>
      <p className="text-12 text-secondary">{t('trade_choosePositionUnitTips2')}</p>
      <Button label={t('common_confirm')} onClick={confirm} />
    </div>
  );
}
