import {
  type EndedTriggerOrder,
  isTarget,
  TriggerKind,
  TriggerStatus,
} from '@/data/futures/orders';
import { useSymbol } from '@/data/markets';
import { useText } from '@/texts';
import { DottedUnderlineText } from '@/ui-kit/DottedUnderlineText/DottedUnderlineText';
import { LabelledValueGrid } from '@/ui-kit/LabelledValue/LabelledValueGrid';
import { showTip } from '@/ui-kit/TipSheet/showTip';
import { RecordCard, sideOfOrder, triggerOrderTexts } from '@/views/futures';

const STATUS_TEXTS: Readonly<Record<number, string>> = {
  [TriggerStatus.waiting]: 'trade_valid',
  [TriggerStatus.expired]: 'trade_expired',
  [TriggerStatus.triggered]: 'trade_triggered',
  [TriggerStatus.failed]: 'trade_tpSlTriggerFailed',
  [TriggerStatus.cancelled]: 'trade_cancelled',
};

const CANCELLED_BY_USER = 'trade_historyOrderTriggerMemo1';

/** Reasons for a cancellation, by the exchange's `memo` code. */
const CANCELLATION_REASONS: Readonly<Record<number, string>> = {
  2: 'trade_historyOrderTriggerMemo2',
  3: 'trade_historyOrderTriggerMemo3',
  4: 'trade_historyOrderTriggerMemo4',
  5: 'trade_historyOrderTriggerMemo5',
  6: 'trade_historyOrderTriggerMemo6',
};

function StatusText({ order }: { readonly order: EndedTriggerOrder }) {
  const t = useText();
  const { status, memo } = order;
  const textKey = STATUS_TEXTS[status ?? -1];
  if (!textKey) return '--';
  if (status !== TriggerStatus.cancelled) return t(textKey);
  const explain = () =>
    showTip({
      title: t('trade_reminder'),
      message: t(CANCELLATION_REASONS[memo ?? 1] ?? CANCELLED_BY_USER),
      confirmText: t('trade_oK'),
    });
  return <DottedUnderlineText onClick={explain}>{t(textKey)}</DottedUnderlineText>;
}

const TARGET_TEXTS: Readonly<Record<number, string>> = {
  [TriggerKind.stopLoss]: 'trade_sLTriggerPrice',
  [TriggerKind.takeProfit]: 'trade_tPTriggerPrice',
};

/** Planned order, take profit, stop loss or trailing stop that is no longer open. */
export function EndedTriggerCard({ order }: { readonly order: EndedTriggerOrder }) {
  const t = useText();
  const texts = triggerOrderTexts(order, useSymbol('future', order.symbol), t);
  const { base, quote } = texts;
  const target = TARGET_TEXTS[order.triggerType];
  const triggerPriceFigure = {
    label: `${t(target ?? 'trade_triggerPrice')} (${quote})`,
    value: texts.triggerPrice,
  };
  return (
    <RecordCard
      symbol={order.symbol}
      {...sideOfOrder(order)}
      marginMode={order.positionType}
      splitMode={order.mergeSplitMode}
      leverage={order.leverageLevel}
      state={<StatusText order={order} />}
      time={order.mtime}
    >
      <LabelledValueGrid
        columns={2}
        figures={[
          { label: t('trade_type'), value: texts.type },
          isTarget(order) && !target ? texts.trigger : triggerPriceFigure,
          { label: `${t('trade_orderPrice')} (${quote})`, value: texts.endedPrice },
          { label: `${t('trade_orderQuantity')} (${base})`, value: texts.quantity },
        ]}
      />
    </RecordCard>
  );
}
