import type { Contract } from '@/data/futures/account';
import {
  type AttachedTpSl,
  addOrderTargetsAction,
  type FuturesOrder,
  orderTargetKeys,
  removeOrderTargetsAction,
  type TargetKind,
} from '@/data/futures/orders';
import { useFullTicker } from '@/data/markets';
import { useIsSending } from '@/data/sending';
import { Decimal, tryParseDecimal } from '@/lib/decimal';
import { contractsToCoins, type Holding, marginOf, positionValue } from '@/lib/futures';
import { useText } from '@/texts';
import { LabelledValue } from '@/ui-kit/LabelledValue/LabelledValue';
import { LabelledValueGrid } from '@/ui-kit/LabelledValue/LabelledValueGrid';
import { showToast } from '@/ui-kit/Toast/showToast';
import { contractFormatters } from '../labels/contractFormatters';
import { PositionTitleRow } from '../labels/PositionTitleRow';
import { TARGET_LABELS } from '../labels/positionLabels';
import { orderTexts } from '../orders/orderTexts';
import { useChangePosition } from '../sending/useChangePosition';
import { findTargetProblem } from './findTargetProblem';
import { IncreasedPositionWarning } from './IncreasedPositionWarning';
import { sendTargetChanges } from './sendTargetChanges';
import { NO_TARGET, type TargetEntry } from './TargetEntry';
import { TargetForm } from './TargetForm';
import { TargetSection } from './TargetSection';
import { TARGET_KINDS, useTargetEntries } from './useTargetEntries';

export interface OrderTargetsFormProps {
  readonly order: FuturesOrder;
  readonly contract: Contract;
  readonly onDone: () => void;
  /**
   * Called whenever the user edits a target, to keep what they have typed if the order is filled
   * before they confirm.
   */
  readonly onEditTarget: (kind: TargetKind, entry: TargetEntry) => void;
}

function entriesOf(attached: AttachedTpSl | null): Readonly<Record<TargetKind, TargetEntry>> {
  const entry = (price: string | null | undefined, basis: number | null | undefined) => ({
    ...NO_TARGET,
    triggerPrice: tryParseDecimal(price)?.toString() ?? '',
    basis: basis === 1 ? ('mark' as const) : ('latest' as const),
  });
  return {
    takeProfit: entry(attached?.takerProfitTrigger, attached?.takerProfitTagPriceTrigger),
    stopLoss: entry(attached?.stopLossTrigger, attached?.stopLossTagPriceTrigger),
  };
}

export function OrderTargetsForm({ order, contract, onDone, onEditTarget }: OrderTargetsFormProps) {
  const t = useText();
  const attached = order.otoOrder;
  const { entries, change, enteredKinds, changedKinds, emptiedKinds } = useTargetEntries(
    entriesOf(attached),
  );
  const keys = orderTargetKeys(order.id);
  const { send, isSending: isAttaching } = useChangePosition(keys.attach);
  const isDetaching = useIsSending(keys.detach);
  const { symbol, price, leverageLevel } = order;
  const lastPrice = useFullTicker('future', symbol, (ticker) => ticker?.close);
  const markPrice = useFullTicker('future', symbol, (ticker) => ticker?.signPrice);
  const format = contractFormatters(contract);
  const isForPart = attached?.isBatch ?? false;
  const volume = (isForPart ? attached?.volume : order.volume) ?? '0';
  const quantity = contractsToCoins(tryParseDecimal(volume), new Decimal(contract.multiplier));
  const expectedHolding: Holding = {
    side: order.side === 'BUY' ? 'long' : 'short',
    quantity,
    entryPrice: tryParseDecimal(price),
    inverse: contract.record.contractSide === 0,
  };
  const value = positionValue(expectedHolding, expectedHolding.entryPrice);
  const holding = { ...expectedHolding, margin: marginOf(value, new Decimal(leverageLevel ?? 1)) };

  async function confirm() {
    // The exchange sets both targets of an order together. If one has changed, send the other as
    // well.
    const targets = (changedKinds.length > 0 ? enteredKinds : []).map((kind) => {
      const { triggerPrice, basis } = entries[kind];
      return { kind, triggerPrice, basis, price: null, volume, isForPart };
    });
    const reason = findTargetProblem(
      targets,
      expectedHolding.side,
      tryParseDecimal(price),
      t,
      'trade_tpslOrder',
    );
    if (targets.length > 0 && reason) return showToast(reason);
    const target = emptiedKinds.map((kind) => t(TARGET_LABELS[kind])).join(' / ');
    const refusalText = (reason: string) => t('trade_targetNotRemoved', { target, reason });
    const isDone = await sendTargetChanges(send, {
      newTargetsAction: targets.length > 0 ? addOrderTargetsAction(order, targets) : null,
      removals:
        emptiedKinds.length > 0
          ? [{ action: removeOrderTargetsAction(order, emptiedKinds), refusalText }]
          : [],
    });
    if (isDone) onDone();
  }

  return (
    <TargetForm
      isSending={isAttaching || isDetaching}
      onConfirm={enteredKinds.length + emptiedKinds.length > 0 ? confirm : undefined}
    >
      <div className="space-y-3">
        <PositionTitleRow
          symbol={symbol}
          buys={order.side === 'BUY'}
          marginMode={order.positionType}
          splitMode={order.mergeSplitMode}
          leverage={leverageLevel}
        />
        <LabelledValueGrid
          figures={[
            { label: t('trade_orderPrice'), value: format.price(tryParseDecimal(price)) },
            { label: t('trade_latestPrice'), value: format.price(tryParseDecimal(lastPrice)) },
            { label: t('trade_markPrice'), value: format.price(tryParseDecimal(markPrice)) },
          ]}
        />
      </div>
      {TARGET_KINDS.map((kind) => {
        const scope = { kind, holding, quantity, isIsolated: order.positionType === 'isolated' };
        const { triggerPrice } = entries[kind];
        return (
          <div key={kind}>
            <TargetSection
              entry={entries[kind]}
              onChange={(entry) => {
                change(kind, entry);
                onEditTarget(kind, entry);
              }}
              scope={scope}
              contract={contract}
            />
            {triggerPrice && !isForPart && (
              <IncreasedPositionWarning
                order={order}
                contract={contract}
                scope={scope}
                triggerPrice={triggerPrice}
              />
            )}
          </div>
        );
      })}
      <div>
        <LabelledValue
          label={t('trade_attachedTpslScope')}
          value={t(isForPart ? 'trade_attachedTpslFixed' : 'trade_allPosition')}
        />
        {isForPart && (
          <LabelledValue
            label={t('trade_attachedTpslQuantity')}
            value={`${format.coins(quantity)} ${contract.base}`}
          />
        )}
        <LabelledValue
          label={t('trade_orderQuantity')}
          value={`${orderTexts(order, contract, t).quantity} ${contract.base}`}
        />
      </div>
    </TargetForm>
  );
}
