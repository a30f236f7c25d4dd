import { useState } from 'react';
import { positionKey, sideOf, useMarkPrice } from '@/data/futures/account';
import {
  cancellingOf,
  type FuturesTriggerOrder,
  settingTargets,
  type Target,
  type TargetKind,
  targetChanges,
  useFailedFuturesOrders,
  useFuturesTriggerOrders,
} from '@/data/futures/orders';
import { Decimal, tryParseDecimal } from '@/lib/decimal';
import { coinsIn } from '@/lib/futures';
import { useText } from '@/texts';
import { LabelFigure } from '@/ui-kit/LabelFigure/LabelFigure';
import { FailedState } from '@/ui-kit/LoadState/LoadState';
import { RowListSkeleton } from '@/ui-kit/Skeleton/RowListSkeleton';
import { showToast } from '@/ui-kit/Toast/showToast';
import { contractFigures } from '../labels/contractFigures';
import { EndDay } from '../labels/EndDay';
import { TARGET_WORDS } from '../labels/positionWords';
import { isNamedOrTell } from '../orders/isNamedOrTell';
import { useChangePosition } from '../sending/useChangePosition';
import type { PositionSheetProps } from '../sheets/openPositionSheet';
import { ALL, contractsOfPart, type Part } from '../sheets/Part';
import { PartInput } from '../sheets/PartInput';
import { wholeTarget } from './joining';
import { OtherTargets } from './OtherTargets';
import { sendTogether } from './sendTogether';
import { TargetDays } from './TargetDays';
import { aimAt, NO_TARGET, type TargetEntry, type TypedTargets } from './TargetEntry';
import { TargetForm } from './TargetForm';
import { TargetNotes } from './TargetNotes';
import { TargetSection } from './TargetSection';
import { TARGET_KINDS, useTargetEntries } from './useTargetEntries';
import { whyRefused } from './whyRefused';

function entryOf(order: FuturesTriggerOrder | undefined): TargetEntry {
  if (!order) return NO_TARGET;
  return {
    ...NO_TARGET,
    basis: order.tagPriceTrigger,
    triggerPrice: tryParseDecimal(order.triggerPrice)?.toString() ?? '',
  };
}

export interface PositionTargetsProps extends PositionSheetProps {
  /** What was entered for an order that has become a part of the position, and how many coins that are. */
  readonly begun?: { readonly typed: TypedTargets; readonly coins: string } | undefined;
}

/** Targets at market for the whole position, or for one part of it. */
export function PositionTargets(props: PositionTargetsProps) {
  // They begin in the fields: one that isn't known yet would look as if it had been emptied.
  const triggers = useFuturesTriggerOrders();
  const { hasFailed, retry } = useFailedFuturesOrders();
  if (triggers) return <Entry {...props} triggers={triggers} />;
  return hasFailed ? <FailedState onRetry={retry} className="py-10" /> : <RowListSkeleton />;
}

const removalKey = (order: FuturesTriggerOrder | undefined) =>
  order ? cancellingOf(order).key : '';

interface EntryProps extends PositionTargetsProps {
  readonly triggers: readonly FuturesTriggerOrder[];
}

function Entry({ position, contract, onDone, triggers, begun }: EntryProps) {
  const t = useText();
  const markPrice = useMarkPrice(position);
  const [part, setPart] = useState<Part>(begun ? { coins: begun.coins } : ALL);
  const held = tryParseDecimal(position.positionVolume);
  const contracts = contractsOfPart(part, held, contract);
  const isWhole = contracts !== null && held !== null && contracts.gte(held);
  const multiplier = new Decimal(contract.multiplier);
  const aim = aimAt(position, contract);

  // Those for a part come beside what covers the whole position.
  const present = {
    takeProfit: isWhole ? wholeTarget(triggers, position, 'takeProfit') : undefined,
    stopLoss: isWhole ? wholeTarget(triggers, position, 'stopLoss') : undefined,
  };
  const { send, isSending } = useChangePosition(
    ...targetChanges(isWhole ? 'whole' : 'part').map((change) => positionKey(position.id, change)),
    removalKey(present.takeProfit),
    removalKey(present.stopLoss),
  );
  const { entries, change, filled, changed, emptied } = useTargetEntries(
    { takeProfit: entryOf(present.takeProfit), stopLoss: entryOf(present.stopLoss) },
    begun?.typed,
  );

  const isStanding = (kind: TargetKind) => filled.includes(kind) && !changed.includes(kind);

  function confirm() {
    if (!contracts?.gt(0)) return showToast(t('trade_enterCount'));
    // They end after some days: who confirms them as they are sets them anew.
    const isRenewal = changed.length + emptied.length === 0;
    const targets = (isRenewal ? filled : changed).map((kind) => ({
      kind,
      triggerPrice: entries[kind].triggerPrice,
      basis: entries[kind].basis,
      price: null,
      volume: contracts.toString(),
      isForPart: !isWhole,
    }));
    const reason = whyRefused(targets, sideOf(position), markPrice, t);
    if (targets.length > 0 && reason) return showToast(reason);
    const removed = emptied.flatMap((kind) => present[kind] ?? []);
    if (removed.every((order) => isNamedOrTell(order))) void setAndRemove(targets);
  }

  async function setAndRemove(targets: readonly Target[]) {
    const removals = emptied.flatMap((kind) => {
      const order = present[kind];
      const target = t(TARGET_WORDS[kind]);
      const refused = (reason: string) => t('trade_targetNotRemoved', { target, reason });
      // What is typed meanwhile would look as if it had been sent.
      return order ? [{ action: { ...cancellingOf(order), needsAnswer: true }, refused }] : [];
    });
    const setting = targets.length > 0 ? settingTargets(position, targets) : null;
    if (await sendTogether(send, { setting, removals })) onDone();
  }

  return (
    <TargetForm
      isSending={isSending}
      onConfirm={filled.length + emptied.length > 0 ? confirm : undefined}
    >
      <section className="space-y-3">
        <PartInput
          label={t('trade_attachedTpslQuantity')}
          contract={contract}
          part={part}
          onChange={setPart}
          most={held}
          showsShare
        />
        <div className="space-y-1 text-12 text-tertiary">
          <p>{t('trade_positionTpslFixedHint')}</p>
          <TargetDays contract={contract} />
        </div>
      </section>
      {TARGET_KINDS.map((kind) => (
        <div key={kind}>
          <TargetSection
            entry={entries[kind]}
            onChange={(entry) => change(kind, entry)}
            aimed={{ ...aim, kind, quantity: coinsIn(contracts, multiplier) }}
            contract={contract}
          />
          <TargetNotes>
            <EndDay at={isStanding(kind) ? present[kind]?.expireTime : null} />
            <OtherTargets position={position} kind={kind} contract={contract} isWhole={isWhole} />
          </TargetNotes>
        </div>
      ))}
      <LabelFigure
        label={t('trade_historyPositionQuantity')}
        value={`${contractFigures(contract).coins(coinsIn(held, multiplier))} ${contract.base}`}
      />
    </TargetForm>
  );
}
