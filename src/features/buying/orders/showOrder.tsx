import { usePagedList } from '@/data/paging';
import { coinsText, moneyText } from '@/lib/buying';
import { l10nTranslate, useText } from '@/texts';
import { LabelFigure } from '@/ui-kit/LabelFigure/LabelFigure';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import type { BuyCryptoOrder, completedOrders } from './orderLists';

export type OrderQuery = ReturnType<typeof completedOrders>;

interface OrderDetailProps {
  readonly order: BuyCryptoOrder;
  readonly query: OrderQuery;
}

export const showOrder = (order: BuyCryptoOrder, query: OrderQuery) =>
  openSheet({
    title: l10nTranslate('assets_orderDetailTitle'),
    content: () => <OrderDetail order={order} query={query} />,
  });

/** With the payment the price becomes final: the list knows it first. */
function OrderDetail({ order: opened, query }: OrderDetailProps) {
  const t = useText();
  const { items } = usePagedList(query);
  // One without a number can't be told from others that look alike.
  const isOpened = ({ sequence }: BuyCryptoOrder) =>
    sequence !== '' && sequence === opened.sequence;
  const order = items.find(isOpened) ?? opened;
  const inMoney = (amount: string | null) => `${moneyText(amount)} ${order.payCoin}`;
  return (
    <div className="space-y-4 py-2">
      <LabelFigure
        label={t('assets_orderAmount')}
        value={`${coinsText(order.volume)} ${order.coinSymbol}`}
      />
      <LabelFigure label={t('assets_paymentDetailUnitPrice')} value={inMoney(order.price)} />
      <LabelFigure label={t('assets_orderDetailRealPayAmount')} value={inMoney(order.totalPrice)} />
      <LabelFigure label={t('assets_orderDetailGasFee')} value={inMoney(order.withdrawGasFee)} />
      <LabelFigure
        label={t('assets_orderDetailThirdPartyFee')}
        value={inMoney(order.thirdPartyFee)}
      />
      <LabelFigure label={t('assets_orderDetailTotalFee')} value={inMoney(order.totalAmount)} />
    </div>
  );
}
