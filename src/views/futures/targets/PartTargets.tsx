import { useState } from 'react';
import { positionKey, sideOf, useMarkPrice } from '@/data/futures/account';
import { settingTargets, type TargetKind, targetChanges } from '@/data/futures/orders';
import { Decimal, tryParseDecimal } from '@/lib/decimal';
import { coinsIn } from '@/lib/futures';
import { useText } from '@/texts';
import { LabelFigure } from '@/ui-kit/LabelFigure/LabelFigure';
import { showToast } from '@/ui-kit/Toast/showToast';
import { contractFigures } from '../labels/contractFigures';
import { useChangePosition } from '../sending/useChangePosition';
import type { PositionSheetProps } from '../sheets/openPositionSheet';
import { ALL, coinsOfPart, contractsOfPart, type Part } from '../sheets/Part';
import { PartInput } from '../sheets/PartInput';
import { PriceEntry } from '../sheets/PriceEntry';
import { NotLater } from './NotLater';
import { TargetDays } from './TargetDays';
import { aimAt, followingPrice, NO_TARGET, type TargetEntry } from './TargetEntry';
import { TargetForm } from './TargetForm';
import { TargetSection } from './TargetSection';
import { whyRefused } from './whyRefused';

interface PartEntry extends TargetEntry {
  readonly part: Part;
}

const SECTIONS = [
  { kind: 'takeProfit', available: 'trade_tpSlCanTpAmount' },
  { kind: 'stopLoss', available: 'trade_tpSlCanSlAmount' },
] as const;

const EMPTY: PartEntry = { ...NO_TARGET, part: ALL };

/** Targets beside those that are there, each with a price and a quantity of its own. */
export function PartTargets({ position, contract, onDone }: PositionSheetProps) {
  const t = useText();
  const { send, isSending } = useChangePosition(
    ...targetChanges('part').map((change) => positionKey(position.id, change)),
  );
  const markPrice = useMarkPrice(position);
  const [entries, setEntries] = useState<Readonly<Record<TargetKind, PartEntry>>>({
    takeProfit: EMPTY,
    stopLoss: EMPTY,
  });
  const change = (kind: TargetKind, next: Partial<PartEntry>) =>
    setEntries((now) => ({ ...now, [kind]: { ...now[kind], ...next } }));
  const held = tryParseDecimal(position.positionVolume);
  const aim = aimAt(position, contract);
  const all = contractFigures(contract).coins(coinsIn(held, new Decimal(contract.multiplier)));

  async function confirm() {
    const targets = SECTIONS.flatMap(({ kind }) => {
      const { part, triggerPrice, price, basis } = entries[kind];
      const volume = contractsOfPart(part, held, contract)?.toString() ?? '0';
      return triggerPrice ? { kind, triggerPrice, price, basis, volume, isForPart: true } : [];
    });
    if (targets.length === 0) return showToast(t('trade_enterTriggerPrice'));
    const reason = whyRefused(targets, sideOf(position), markPrice, t);
    if (reason) return showToast(reason);
    if (targets.some(({ volume }) => volume === '0')) return showToast(t('trade_enterCount'));
    if (await send(settingTargets(position, targets))) onDone();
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
            aimed={{
              ...aim,
              kind,
              quantity: coinsOfPart(entry.part, held, contract),
            }}
            contract={contract}
          >
            <PriceEntry
              contract={contract}
              price={entry.price}
              onChange={(price) => change(kind, { ...followingPrice(entry), price })}
              usual={entry.triggerPrice}
            />
            <PartInput
              label={t('trade_orderQuantity')}
              contract={contract}
              part={entry.part}
              onChange={(part) => change(kind, { part })}
              most={held}
            />
            <LabelFigure label={t(available)} value={`${all} ${contract.base}`} />
            <NotLater part={entry.part} held={held} contract={contract} />
          </TargetSection>
        );
      })}
      <div className="text-12 text-tertiary">
        <TargetDays contract={contract} />
      </div>
    </TargetForm>
  );
}
