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
import { findWholePositionTarget } from './increasedPosition';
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
  const triggerOrders = useFuturesTriggerOrders();
  const { hasFailed, retry } = useFuturesOrdersRetry();
  if (triggerOrders) return <LoadedTargetsForm {...props} triggerOrders={triggerOrders} />;
  return hasFailed ? <FailedState onRetry={retry} className="py-10" /> : <RowListSkeleton />;
}

const removalKey = (order: FuturesTriggerOrder | undefined) =>
  order ? cancelFuturesOrderAction(order).key : '';

interface LoadedTargetsFormProps extends PositionTargetsFormProps {
  readonly triggerOrders: readonly FuturesTriggerOrder[];
}

function LoadedTargetsForm({
  position,
  contract,
  onDone,
  triggerOrders,
  unsavedInput,
}: LoadedTargetsFormProps) {
  const t = useText();
  const markPrice = useMarkPrice(position);
  const [part, setPart] = useState<PositionPart>(
    unsavedInput ? { coins: unsavedInput.coins } : WHOLE_POSITION,
  );
  const positionContracts = tryParseDecimal(position.positionVolume);
  const contracts = contractsOfPart(part, positionContracts, contract);
  const isWhole =
    contracts !== null && positionContracts !== null && contracts.gte(positionContracts);
  const multiplier = new Decimal(contract.multiplier);
  const scope = targetScopeOf(position, contract);

  // Targets for a part don't replace those for the whole position, so their fields start empty.
  const existingTargets = {
    takeProfit: isWhole
      ? findWholePositionTarget(triggerOrders, position, 'takeProfit')
      : undefined,
    stopLoss: isWhole ? findWholePositionTarget(triggerOrders, position, 'stopLoss') : undefined,
  };
  const { send, isSending } = useChangePosition(
    ...targetChanges(isWhole ? 'whole' : 'part').map((change) =>
      positionActionKey(position.id, change),
    ),
    removalKey(existingTargets.takeProfit),
    removalKey(existingTargets.stopLoss),
  );
  const { entries, change, enteredKinds, changedKinds, emptiedKinds } = useTargetEntries(
    {
      takeProfit: entryOf(existingTargets.takeProfit),
      stopLoss: entryOf(existingTargets.stopLoss),
    },
    unsavedInput?.typed,
  );

  const isUnchanged = (kind: TargetKind) =>
    enteredKinds.includes(kind) && !changedKinds.includes(kind);

  function confirm() {
    if (!contracts?.gt(0)) return showToast(t('trade_enterCount'));
    // Targets expire after some days. Confirming them unchanged sets them again, for the full time.
    const isRenewal = changedKinds.length + emptiedKinds.length === 0;
    const targets = (isRenewal ? enteredKinds : changedKinds).map((kind) => ({
      kind,
      triggerPrice: entries[kind].triggerPrice,
      basis: entries[kind].basis,
      price: null,
      volume: contracts.toString(),
      isForPart: !isWhole,
    }));
    const reason = findTargetProblem(targets, sideOf(position), markPrice, t);
    if (targets.length > 0 && reason) return showToast(reason);
    const removedOrders = emptiedKinds.flatMap((kind) => existingTargets[kind] ?? []);
    if (removedOrders.every((order) => hasDetailsOrNotify(order))) void setAndRemove(targets);
  }

  async function setAndRemove(targets: readonly Target[]) {
    const removals = emptiedKinds.flatMap((kind) => {
      const order = existingTargets[kind];
      const target = t(TARGET_LABELS[kind]);
      const refusalText = (reason: string) => t('trade_targetNotRemoved', { target, reason });
      // Wait for the response, otherwise text that is typed in the meantime would look as if it had
      // been sent.
      return order
        ? [
            {
              action: { ...cancelFuturesOrderAction(order), needsResponse: true },
              refusalText,
            },
          ]
        : [];
    });
    const newTargetsAction = targets.length > 0 ? setTargetsAction(position, targets) : null;
    if (await sendTargetChanges(send, { newTargetsAction, removals })) onDone();
  }

  return (
    <TargetForm
      isSending={isSending}
      onConfirm={enteredKinds.length + emptiedKinds.length > 0 ? confirm : undefined}
    >
      <section className="space-y-3">
        <PartInput
          label={t('trade_attachedTpslQuantity')}
          contract={contract}
          part={part}
          onChange={setPart}
          maxContracts={positionContracts}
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
            scope={{ ...scope, kind, quantity: contractsToCoins(contracts, multiplier) }}
            contract={contract}
          />
          <TargetNotes>
            <ExpiryDate at={isUnchanged(kind) ? existingTargets[kind]?.expireTime : null} />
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
        value={`${contractFormatters(contract).coins(contractsToCoins(positionContracts, multiplier))} ${contract.base}`}
      />
    </TargetForm>
  );
}
