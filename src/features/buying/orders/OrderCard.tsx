/*
 * Renders one order as a tappable card of labelled values for the order list. The order arrives
 * already read and checked, so the card only formats it: prices and totals go through moneyText
 * with the paying currency behind them, the number of coins through coinsText with the coin's
 * symbol. It keeps no state and leaves the reaction to a tap to the caller.
 */
import { coinsText, moneyText } from '@/lib/buying';
import { useText } from '@/texts';
import { Card } from '@/ui-kit/Card/Card';
import { LabelledValue } from '@/ui-kit/LabelledValue/LabelledValue';
import type { BuyCryptoOrder } from './orderQueries';

/**
 * Shared by the order type and the counterparty; it is fixed and doesn't depend on what order.type
 * says.
 */
const BUY_COLOUR = 'text-(--price-green)';

interface OrderCardProps {
  readonly order: BuyCryptoOrder;
  readonly onClick: () => void;
}

export function OrderCard({ order, onClick }: OrderCardProps) {
  const t = useText();
  // realName and orderType form the counterparty line: "X" and 2 give "X -- 2". orderType may be
  // null, which join writes as nothing, leaving "X -- ".
  const { coinSymbol, payCoin, realName, orderType } = order;
  return (
    <Card onClick={onClick} className="space-y-3 p-3">
      <LabelledValue
        label={t('assets_orderNumber')}
        value={
          <span className="underline decoration-dashed underline-offset-3">{order.sequence}</span>
        }
      />
      <LabelledValue label={t('assets_orderType')} value={order.type} valueClassName={BUY_COLOUR} />
      <LabelledValue label={t('assets_orderCrypto')} value={coinSymbol} />
      <LabelledValue
        label={t('assets_orderPrice')}
        value={`${moneyText(order.price)} ${payCoin}`}
      />
      <LabelledValue
        label={t('assets_orderAmount')}
        value={`${coinsText(order.volume)} ${coinSymbol}`}
      />
      <LabelledValue
        label={t('assets_orderDetailRealPayAmount')}
        value={`${moneyText(order.totalPrice)} ${payCoin}`}
      />
      <LabelledValue
        label={t('assets_orderVolume')}
        value={`${moneyText(order.totalAmount)} ${payCoin}`}
      />
      <LabelledValue label={t('assets_orderStatus')} value={order.status_text} />
      <LabelledValue
        label={t('assets_orderCounterparty')}
        value={[realName, orderType].join(' -- ')}
        valueClassName={BUY_COLOUR}
      />
    </Card>
  );
}
