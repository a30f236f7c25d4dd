import { useState } from 'react';
import { positionActionKey, sideOf, useMarkPrice } from '@/data/futures/account';
import { setTargetsAction, type TargetKind, targetChanges } from '@/data/futures/orders';
import { Decimal, tryParseDecimal } from '@/lib/decimal';
import { contractsToCoins } from '@/lib/futures';
import { useText } from '@/texts';
import { LabelledValue } from '@/ui-kit/LabelledValue/LabelledValue';
import { showToast } from '@/ui-kit/Toast/showToast';
import { contractFormatters } from '../labels/contractFormatters';
import { useChangePosition } from '../sending/useChangePosition';
import { LimitPriceField } from '../sheets/LimitPriceField';
import type { PositionSheetProps } from '../sheets/openPositionSheet';
import { PartInput } from '../sheets/PartInput';
import {
  coinsOfPart,
  contractsOfPart,
  type PositionPart,
  WHOLE_POSITION,
} from '../sheets/PositionPart';
import { findTargetProblem } from './findTargetProblem';
import { LaterAdditionsNote } from './LaterAdditionsNote';
import { clearTypedProfit, NO_TARGET, type TargetEntry, targetScopeOf } from './TargetEntry';
import { TargetExpiryNote } from './TargetExpiryNote';
import { TargetForm } from './TargetForm';
import { TargetSection } from './TargetSection';

interface PartEntry extends TargetEntry {
  readonly part: PositionPart;
}

const SECTIONS = [
  { kind: 'takeProfit', available: 'trade_tpSlCanTpAmount' },
  { kind: 'stopLoss', available: 'trade_tpSlCanSlAmount' },
] as const;

const EMPTY: PartEntry = { ...NO_TARGET, part: WHOLE_POSITION };

/**
 * Adds targets for parts of a position, each with its own price and quantity. Existing targets
 * stay.
 */
export function PartialTargetsForm({ position, contract, onDone }: PositionSheetProps) {
  const t = useText();
  const { send, isSending } = useChangePosition(
    ...targetChanges('part').map((change) => positionActionKey(position.id, change)),
  );
  const markPrice = useMarkPrice(position);
  const [entries, setEntries] = useState<Readonly<Record<TargetKind, PartEntry>>>({
    takeProfit: EMPTY,
    stopLoss: EMPTY,
  });
  const change = (kind: TargetKind, next: Partial<PartEntry>) =>
    setEntries((current) => ({ ...current, [kind]: { ...current[kind], ...next } }));
  const positionContracts = tryParseDecimal(position.positionVolume);
  const scope = targetScopeOf(position, contract);
  const positionSizeText = contractFormatters(contract).coins(
    contractsToCoins(positionContracts, new Decimal(contract.multiplier)),
  );

  async function confirm() {
    const targets = SECTIONS.flatMap(({ kind }) => {
      const { part, triggerPrice, price, basis } = entries[kind];
      const volume = contractsOfPart(part, positionContracts, contract)?.toString() ?? '0';
      return triggerPrice ? { kind, triggerPrice, price, basis, volume, isForPart: true } : [];
    });
    if (targets.length === 0) return showToast(t('trade_enterTriggerPrice'));
    const reason = findTargetProblem(targets, sideOf(position), markPrice, t);
    if (reason) return showToast(reason);
    if (targets.some(({ volume }) => volume === '0')) return showToast(t('trade_enterCount'));
    if (await send(setTargetsAction(position, targets))) onDone();
  }

  return (
    <TargetForm isSending={isSending} onConfirm={confirm}>
      {SECTIONS.map(({ kind, available }) => {
        const entry = entries[kind];
        return (
          <TargetSection
            key={kind}
            entry={entry}
            onChange={(next) => change(kind, next)}
            scope={{
              ...scope,
              kind,
              quantity: coinsOfPart(entry.part, positionContracts, contract),
            }}
            contract={contract}
          >
            <LimitPriceField
              contract={contract}
              price={entry.price}
              onChange={(price) => change(kind, { ...clearTypedProfit(entry), price })}
              defaultPrice={entry.triggerPrice}
            />
            <PartInput
              label={t('trade_orderQuantity')}
              contract={contract}
              part={entry.part}
              onChange={(part) => change(kind, { part })}
              maxContracts={positionContracts}
            />
            <LabelledValue label={t(available)} value={`${positionSizeText} ${contract.base}`} />
            <LaterAdditionsNote
              part={entry.part}
              positionContracts={positionContracts}
              contract={contract}
            />
          </TargetSection>
        );
      })}
      <div className="text-12 text-tertiary">
        <TargetExpiryNote contract={contract} />
      </div>
    </TargetForm>
  );
}
