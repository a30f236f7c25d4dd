import { useState } from 'react';
import type { Contract } from '@/data/futures/account';
import {
  changeKey,
  changingOf,
  type FuturesOrder,
  type FuturesTriggerOrder,
  isTriggerOrder,
  plannedNews,
  useReloadFuturesTrading,
} from '@/data/futures/orders';
import { useFullTicker } from '@/data/markets';
import { useIsSending } from '@/data/sending';
import { tryParseDecimal } from '@/lib/decimal';
import { useText } from '@/texts';
import { AmountField } from '@/ui-kit/AmountField/AmountField';
import { Button } from '@/ui-kit/Button/Button';
import { LabelFigure } from '@/ui-kit/LabelFigure/LabelFigure';
import { PercentStepSlider } from '@/ui-kit/PercentStepSlider/PercentStepSlider';
import { showToast } from '@/ui-kit/Toast/showToast';
import { sendOrder } from '@/views/trade';
import { contractFigures } from '../../labels/contractFigures';
import { PositionTitleRow } from '../../labels/PositionTitleRow';
import { sideOfOrder } from '../../labels/positionWords';
import { PriceEntry, priceDecimals } from '../../sheets/PriceEntry';
import { triggerPassedText, triggerText } from '../orderTexts';
import { useWayToTrigger } from '../useWayToTrigger';
import { CoveredPart } from './CoveredPart';
import { changeOf, entryOf, isChanged, type OrderEntry, partOf, percentOf } from './orderEntry';

export interface OrderChangeProps {
  /** As it is now: another device may change it too. */
  readonly order: FuturesOrder | FuturesTriggerOrder;
  readonly contract: Contract;
  readonly onDone: () => void;
}

/** Another price or size for an order that waits. */
export function OrderChangeSheet({ order, contract, onDone }: OrderChangeProps) {
  const t = useText();
  const reload = useReloadFuturesTrading();
  const before = entryOf(order, contract);
  // What the user leaves alone stays what the exchange has.
  const [edits, setEdits] = useState<Partial<OrderEntry>>({});
  const entry = { ...before, ...edits };
  const change = (part: Partial<OrderEntry>) => setEdits({ ...edits, ...part });
  const isSending = useIsSending(changeKey(order.id));
  const { base, quote, quantityPrecision } = contract;
  const figures = contractFigures(contract);
  const lastPrice = useFullTicker('future', order.symbol, (ticker) => ticker?.close);
  const isLive = useFullTicker('future', order.symbol, (ticker) => ticker?.isLive ?? false);
  const trigger = useWayToTrigger(order.symbol, entry.triggerPrice);

  async function confirm() {
    const next = changeOf(order, entry, contract);
    if (typeof next === 'string') return showToast(t(next));
    if (isTriggerOrder(order)) {
      if (!isLive) return showToast(t('trade_noPriceYet'));
      if (!trigger.way || trigger.isPassed) {
        trigger.turn();
        return showToast(triggerPassedText(contract, entry.triggerPrice));
      }
    }
    const wanted = { ...next, waitsFor: trigger.way };
    const { contractId } = order;
    const outcome = await sendOrder(changingOf(order, wanted), {
      placed: t('trade_operationSuccessful'),
      news: isTriggerOrder(order) ? plannedNews({ contractId, ...wanted }) : null,
      idIn: () => order.id,
    });
    // Also after a refusal: it may have been filled in the meantime.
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
      <LabelFigure
        label={t('trade_latestPrice')}
        value={`${figures.price(tryParseDecimal(lastPrice))} ${quote}`}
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
      {trigger.way && (
        <p className="-mt-2 text-12 text-secondary">
          {triggerText(figures.price(tryParseDecimal(entry.triggerPrice)), trigger.way, t)}
        </p>
      )}
      {isTriggerOrder(order) ? (
        <PriceEntry
          contract={contract}
          price={entry.atMarket ? null : entry.price}
          onChange={(price) =>
            change(price === null ? { atMarket: true } : { atMarket: false, price })
          }
          usual={entry.price}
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
        value={percentOf(entry.quantity, before.quantity)}
        onChange={(percent) => change({ quantity: partOf(before.quantity, percent, contract) })}
      />
      {!isTriggerOrder(order) && (
        <CoveredPart order={order} quantity={entry.quantity} contract={contract} />
      )}
      <Button
        label={t('trade_confirm')}
        loading={isSending}
        disabled={!isChanged(entry, before)}
        onClick={confirm}
        className="mt-2"
      />
    </div>
  );
}
