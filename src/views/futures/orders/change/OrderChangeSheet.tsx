import { useState } from 'react';
import type { Contract } from '@/data/futures/account';
import {
  changeFuturesOrderAction,
  changeOrderKey,
  type FuturesOrder,
  type FuturesTriggerOrder,
  isTriggerOrder,
  useReloadFuturesTrading,
  watchPlannedOrder,
} from '@/data/futures/orders';
import { useFullTicker } from '@/data/markets';
import { useIsSending } from '@/data/sending';
import { tryParseDecimal } from '@/lib/decimal';
import { useText } from '@/texts';
import { AmountField } from '@/ui-kit/AmountField/AmountField';
import { Button } from '@/ui-kit/Button/Button';
import { LabelledValue } from '@/ui-kit/LabelledValue/LabelledValue';
import { PercentStepSlider } from '@/ui-kit/PercentStepSlider/PercentStepSlider';
import { showToast } from '@/ui-kit/Toast/showToast';
import { sendOrder } from '@/views/trade';
import { contractFormatters } from '../../labels/contractFormatters';
import { PositionTitleRow } from '../../labels/PositionTitleRow';
import { sideOfOrder } from '../../labels/positionLabels';
import { LimitPriceField, priceDecimals } from '../../sheets/LimitPriceField';
import { triggerPassedText, triggerText } from '../orderTexts';
import { useTypedTriggerDirection } from '../useTypedTriggerDirection';
import {
  hasEntryChanged,
  type OrderEntry,
  orderEntryOf,
  percentOfQuantity,
  quantityAtPercent,
  toOrderChange,
} from './orderEntry';
import { TargetCoverageWarning } from './TargetCoverageWarning';

export interface OrderChangeProps {
  /** Current state of the order, which can also be changed on another device. */
  readonly order: FuturesOrder | FuturesTriggerOrder;
  readonly contract: Contract;
  readonly onDone: () => void;
}

/** Content of the sheet that changes the price or quantity of an open order. */
export function OrderChangeSheet({ order, contract, onDone }: OrderChangeProps) {
  const t = useText();
  const reload = useReloadFuturesTrading();
  const currentEntry = orderEntryOf(order, contract);
  // Only the fields that the user has edited. The others show the current state of the order.
  const [edits, setEdits] = useState<Partial<OrderEntry>>({});
  const entry = { ...currentEntry, ...edits };
  const change = (part: Partial<OrderEntry>) => setEdits({ ...edits, ...part });
  const isSending = useIsSending(changeOrderKey(order.id));
  const { base, quote, quantityPrecision } = contract;
  const format = contractFormatters(contract);
  const lastPrice = useFullTicker('future', order.symbol, (ticker) => ticker?.close);
  const isLive = useFullTicker('future', order.symbol, (ticker) => ticker?.isLive ?? false);
  const trigger = useTypedTriggerDirection(order.symbol, entry.triggerPrice);

  async function confirm() {
    const changeOrProblem = toOrderChange(order, entry, contract);
    if (typeof changeOrProblem === 'string') return showToast(t(changeOrProblem));
    if (isTriggerOrder(order)) {
      if (!isLive) return showToast(t('trade_noPriceYet'));
      if (!trigger.direction || trigger.isPassed) {
        trigger.updateDirection();
        return showToast(triggerPassedText(contract, entry.triggerPrice));
      }
    }
    const orderChange = { ...changeOrProblem, waitsFor: trigger.direction };
    const { contractId } = order;
    const outcome = await sendOrder(changeFuturesOrderAction(order, orderChange), {
      placed: t('trade_operationSuccessful'),
      watcher: isTriggerOrder(order) ? watchPlannedOrder({ contractId, ...orderChange }) : null,
      orderIdOf: () => order.id,
    });
    // Also after a refusal: the order may have been filled in the meantime.
    if (outcome) reload();
    if (outcome?.kind === 'placed') onDone();
  }

  return (
    <div className="flex flex-col gap-4">
      <PositionTitleRow
        symbol={order.symbol}
        {...sideOfOrder(order)}
        marginMode={order.positionType}
        splitMode={order.mergeSplitMode}
        leverage={order.leverageLevel}
      />
      <LabelledValue
        label={t('trade_latestPrice')}
        value={`${format.price(tryParseDecimal(lastPrice))} ${quote}`}
      />
      {isTriggerOrder(order) && (
        <AmountField
          label={t('trade_triggerPrice')}
          labelInside
          value={entry.triggerPrice}
          onChange={(triggerPrice) => change({ triggerPrice })}
          decimals={priceDecimals(contract)}
          unit={quote}
        />
      )}
      {trigger.direction && (
        <p className="-mt-2 text-12 text-secondary">
          {triggerText(format.price(tryParseDecimal(entry.triggerPrice)), trigger.direction, t)}
        </p>
      )}
      {isTriggerOrder(order) ? (
        <LimitPriceField
          contract={contract}
          price={entry.atMarket ? null : entry.price}
          onChange={(price) =>
            change(price === null ? { atMarket: true } : { atMarket: false, price })
          }
          defaultPrice={entry.price}
        />
      ) : (
        <AmountField
          label={t('trade_orderPrice')}
          labelInside
          value={entry.price}
          onChange={(price) => change({ price })}
          decimals={priceDecimals(contract)}
          unit={quote}
        />
      )}
      <AmountField
        label={t('trade_orderQuantity')}
        labelInside
        value={entry.quantity}
        onChange={(quantity) => change({ quantity })}
        decimals={quantityPrecision}
        unit={base}
      />
      <PercentStepSlider
        label={t('trade_orderQuantity')}
        value={percentOfQuantity(entry.quantity, currentEntry.quantity)}
        onChange={(percent) =>
          change({ quantity: quantityAtPercent(currentEntry.quantity, percent, contract) })
        }
      />
      {!isTriggerOrder(order) && (
        <TargetCoverageWarning order={order} quantity={entry.quantity} contract={contract} />
      )}
      <Button
        label={t('trade_confirm')}
        loading={isSending}
        disabled={!hasEntryChanged(entry, currentEntry)}
        onClick={confirm}
        className="mt-2"
      />
    </div>
  );
}
