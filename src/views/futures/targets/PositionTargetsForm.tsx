import { useState } from 'react';
import { positionActionKey, sideOf, useMarkPrice } from '@/data/futures/account';
import {
  cancelFuturesOrderAction,
  type FuturesTriggerOrder,
  setTargetsAction,
  type Target,
  type TargetKind,
  targetChanges,
  useFuturesOrdersRetry,
  useFuturesTriggerOrders,
} from '@/data/futures/orders';
import { Decimal, tryParseDecimal } from '@/lib/decimal';
import { contractsToCoins } from '@/lib/futures';
import { useText } from '@/texts';
import { LabelledValue } from '@/ui-kit/LabelledValue/LabelledValue';
import { FailedState } from '@/ui-kit/LoadState/LoadState';
import { RowListSkeleton } from '@/ui-kit/Skeleton/RowListSkeleton';
import { showToast } from '@/ui-kit/Toast/showToast';
import { contractFormatters } from '../labels/contractFormatters';
import { ExpiryDate } from '../labels/ExpiryDate';
import { TARGET_LABELS } from '../labels/positionLabels';
import { hasDetailsOrNotify } from '../orders/hasDetailsOrNotify';
import { useChangePosition } from '../sending/useChangePosition';
import type { PositionSheetProps } from '../sheets/openPositionSheet';
import { PartInput } from '../sheets/PartInput';
import { contractsOfPart, type PositionPart, WHOLE_POSITION } from '../sheets/PositionPart';
import { findTargetProblem } from './findTargetProblem';
import { findWholePositionTarget } from './joinedPosition';
import { OtherTargetsNote } from './OtherTargetsNote';
import { sendTargetChanges } from './sendTargetChanges';
import { NO_TARGET, type TargetEntry, type TypedTargets, targetScopeOf } from './TargetEntry';
import { TargetExpiryNote } from './TargetExpiryNote';
import { TargetForm } from './TargetForm';
import { TargetNotes } from './TargetNotes';
import { TargetSection } from './TargetSection';
import { TARGET_KINDS, useTargetEntries } from './useTargetEntries';

function entryOf(order: FuturesTriggerOrder | undefined): TargetEntry {
  if (!order) return NO_TARGET;
  return {
    ...NO_TARGET,
    basis: order.tagPriceTrigger,
    triggerPrice: tryParseDecimal(order.triggerPrice)?.toString() ?? '',
  };
}

export interface PositionTargetsFormProps extends PositionSheetProps {
  /**
   * Targets that the user was entering for an order when it was filled, and the filled quantity in
   * coins.
   */
  readonly unsavedInput?: { readonly typed: TypedTargets; readonly coins: string } | undefined;
}

/** Sets take profit and stop loss as market orders, for the whole position or a part of it. */
export function PositionTargetsForm(props: PositionTargetsFormProps) {
  // The fields start with the existing targets. Until those are loaded, an empty field would look
  // as if there were none.
  const triggers = useFuturesTriggerOrders();
  const { hasFailed, retry } = useFuturesOrdersRetry();
  if (triggers) return <Entry {...props} triggers={triggers} />;
  return hasFailed ? <FailedState onRetry={retry} className="py-10" /> : <RowListSkeleton />;
}

const removalKey = (order: FuturesTriggerOrder | undefined) =>
  order ? cancelFuturesOrderAction(order).key : '';

interface EntryProps extends PositionTargetsFormProps {
  readonly triggers: readonly FuturesTriggerOrder[];
}

function Entry({ position, contract, onDone, triggers, unsavedInput: unsavedInput }: EntryProps) {
  const t = useText();
  const markPrice = useMarkPrice(position);
  const [part, setPart] = useState<PositionPart>(
    unsavedInput ? { coins: unsavedInput.coins } : WHOLE_POSITION,
  );
  const held = tryParseDecimal(position.positionVolume);
  const contracts = contractsOfPart(part, held, contract);
  const isWhole = contracts !== null && held !== null && contracts.gte(held);
  const multiplier = new Decimal(contract.multiplier);
  const aim = targetScopeOf(position, contract);

  // Targets for a part don't replace those for the whole position, so their fields start empty.
  const present = {
    takeProfit: isWhole ? findWholePositionTarget(triggers, position, 'takeProfit') : undefined,
    stopLoss: isWhole ? findWholePositionTarget(triggers, position, 'stopLoss') : undefined,
  };
  const { send, isSending } = useChangePosition(
    ...targetChanges(isWhole ? 'whole' : 'part').map((change) =>
      positionActionKey(position.id, change),
    ),
    removalKey(present.takeProfit),
    removalKey(present.stopLoss),
  );
  const { entries, change, filled, changed, emptied } = useTargetEntries(
    { takeProfit: entryOf(present.takeProfit), stopLoss: entryOf(present.stopLoss) },
    unsavedInput?.typed,
  );

  const isStanding = (kind: TargetKind) => filled.includes(kind) && !changed.includes(kind);

  function confirm() {
    if (!contracts?.gt(0)) return showToast(t('trade_enterCount'));
    // Targets expire after some days. Confirming them unchanged sets them again, for the full time.
    const isRenewal = changed.length + emptied.length === 0;
    const targets = (isRenewal ? filled : changed).map((kind) => ({
      kind,
      triggerPrice: entries[kind].triggerPrice,
      basis: entries[kind].basis,
      price: null,
      volume: contracts.toString(),
      isForPart: !isWhole,
    }));
    const reason = findTargetProblem(targets, sideOf(position), markPrice, t);
    if (targets.length > 0 && reason) return showToast(reason);
    const removed = emptied.flatMap((kind) => present[kind] ?? []);
    if (removed.every((order) => hasDetailsOrNotify(order))) void setAndRemove(targets);
  }

  async function setAndRemove(targets: readonly Target[]) {
    const removals = emptied.flatMap((kind) => {
      const order = present[kind];
      const target = t(TARGET_LABELS[kind]);
      const refused = (reason: string) => t('trade_targetNotRemoved', { target, reason });
      // Wait for the response, otherwise text that is typed in the meantime would look as if it had
      // been sent.
      return order
        ? [{ action: { ...cancelFuturesOrderAction(order), needsResponse: true }, refused }]
        : [];
    });
    const setting = targets.length > 0 ? setTargetsAction(position, targets) : null;
    if (await sendTargetChanges(send, { setting, removals })) onDone();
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
          maxContracts={held}
          showsPercent
        />
        <div className="space-y-1 text-12 text-tertiary">
          <p>{t('trade_positionTpslFixedHint')}</p>
          <TargetExpiryNote contract={contract} />
        </div>
      </section>
      {TARGET_KINDS.map((kind) => (
        <div key={kind}>
          <TargetSection
            entry={entries[kind]}
            onChange={(entry) => change(kind, entry)}
            aimed={{ ...aim, kind, quantity: contractsToCoins(contracts, multiplier) }}
            contract={contract}
          />
          <TargetNotes>
            <ExpiryDate at={isStanding(kind) ? present[kind]?.expireTime : null} />
            <OtherTargetsNote
              position={position}
              kind={kind}
              contract={contract}
              isWhole={isWhole}
            />
          </TargetNotes>
        </div>
      ))}
      <LabelledValue
        label={t('trade_historyPositionQuantity')}
        value={`${contractFormatters(contract).coins(contractsToCoins(held, multiplier))} ${contract.base}`}
      />
    </TargetForm>
  );
}
