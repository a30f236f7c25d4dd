import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import {
  type Contract,
  editPositionUnit,
  type FuturesPosition,
  type PositionUnit,
  updatePositionUnit,
  usePositionUnit,
} from '@/data/futures/account';
import { l10nTranslate, useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { Choice } from '@/ui-kit/Choice/Choice';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { sendAndTell } from '@/views/sending';
import { contractOrTell } from '../sheets/contractOrTell';

const UNITS = ['base', 'quote'] as const;

/** In which coin positions tell how large they are. */
export async function choosePositionUnit({ symbol }: FuturesPosition) {
  const contract = contractOrTell(symbol);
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
  const present = usePositionUnit();
  const [chosen, choose] = useState<PositionUnit | null>(null);
  const unit = chosen ?? present;
  async function confirm() {
    if (!chosen) return onDone();
    const outcome = await sendAndTell(editPositionUnit(contract, chosen));
    if (outcome?.kind !== 'placed') return;
    updatePositionUnit(client, chosen);
    onDone();
  }
  return (
    <div className="space-y-4">
      <div className="grid grid-cols-2 gap-3">
        {UNITS.map((one) => (
          <Choice
            key={one}
            chosen={one === unit}
            onClick={() => choose(one)}
            className="h-11 rounded-[10px] border text-14"
          >
            {contract[one]}
          </Choice>
        ))}
      </div>
      <p className="text-12 text-secondary">{t('trade_choosePositionUnitTips1')}</p>
      <p className="text-12 text-secondary">{t('trade_choosePositionUnitTips2')}</p>
      <Button label={t('common_confirm')} onClick={confirm} />
    </div>
  );
}
