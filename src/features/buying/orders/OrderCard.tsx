import { coinsText, moneyText } from '@/lib/buying';
import { useText } from '@/texts';
import { Card } from '@/ui-kit/Card/Card';
import { LabelFigure } from '@/ui-kit/LabelFigure/LabelFigure';
import type { BuyCryptoOrder } from './orderLists';

const BUY = 'text-(--price-green)';

interface OrderCardProps {
  readonly order: BuyCryptoOrder;
  readonly onClick: () => void;
}

export function OrderCard({ order, onClick }: OrderCardProps) {
  const t = useText();
  const { coinSymbol, payCoin, realName, orderType } = order;
  return (
    <Card onClick={onClick} className="space-y-3 p-3">
      <LabelFigure
        label={t('assets_orderNumber')}
        value={
          <span className="underline decoration-dashed underline-offset-3">{order.sequence}</span>
        }
      />
      <LabelFigure label={t('assets_orderType')} value={order.type} valueClassName={BUY} />
      <LabelFigure label={t('assets_orderCrypto')} value={coinSymbol} />
      <LabelFigure label={t('assets_orderPrice')} value={`${moneyText(order.price)} ${payCoin}`} />
      <LabelFigure
        label={t('assets_orderAmount')}
        value={`${coinsText(order.volume)} ${coinSymbol}`}
      />
      <LabelFigure
        label={t('assets_orderDetailRealPayAmount')}
        value={`${moneyText(order.totalPrice)} ${payCoin}`}
      />
      <LabelFigure
        label={t('assets_orderVolume')}
        value={`${moneyText(order.totalAmount)} ${payCoin}`}
      />
      <LabelFigure label={t('assets_orderStatus')} value={order.status_text} />
      <LabelFigure
        label={t('assets_orderCounterparty')}
        value={[realName, orderType].join(' -- ')}
        valueClassName={BUY}
      />
    </Card>
  );
}
