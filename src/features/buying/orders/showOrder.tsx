/*
 * Opens a sheet with the amounts and fees of one order. The caller passes the order that was
 * tapped together with the query of the list it came from. The sheet's content subscribes to that
 * same query and looks the order up again by its number, so a refresh of the list also updates the
 * open sheet.
 */
import { usePagedList } from '@/data/paging';
import { coinsText, moneyText } from '@/lib/buying';
import { l10nTranslate, useText } from '@/texts';
import { LabelledValue } from '@/ui-kit/LabelledValue/LabelledValue';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import type { BuyCryptoOrder, completedOrdersQuery } from './orderQueries';

/**
 * Fits the unfinished orders too, since both queries are built by ordersQuery.
 */
export type OrderQuery = ReturnType<typeof completedOrdersQuery>;

interface OrderDetailProps {
  readonly order: BuyCryptoOrder;
  readonly query: OrderQuery;
}

/**
 * The title is translated once, at the time of the call, while the labels inside come from the
 * useText hook.
 */
export const showOrder = (order: BuyCryptoOrder, query: OrderQuery) =>
  openSheet({
    title: l10nTranslate('assets_orderDetailTitle'),
    content: () => <OrderDetail order={order} query={query} />,
  });

/** Shows the latest data from the list, because the price becomes final only with the payment. */
function OrderDetail({ order: opened, query }: OrderDetailProps) {
  const t = useText();
  const { items } = usePagedList(query);
  // Without a number, the order can't be told from similar ones in the list.
  const isSameOrder = ({ sequence }: BuyCryptoOrder) =>
    sequence !== '' && sequence === opened.sequence;
  // Falls back to the order as it was tapped if the list no longer holds it, for example because
  // it has left the unfinished ones.
  const order = items.find(isSameOrder) ?? opened;
  const paymentText = (amount: string | null) => `${moneyText(amount)} ${order.payCoin}`;
  return (
    <div className="space-y-4 py-2">
      <LabelledValue
        label={t('assets_orderAmount')}
        value={`${coinsText(order.volume)} ${order.coinSymbol}`}
      />
      <LabelledValue label={t('assets_paymentDetailUnitPrice')} value={paymentText(order.price)} />
      <LabelledValue
        label={t('assets_orderDetailRealPayAmount')}
        value={paymentText(order.totalPrice)}
      />
      <LabelledValue
        label={t('assets_orderDetailGasFee')}
        value={paymentText(order.withdrawGasFee)}
      />
      <LabelledValue
        label={t('assets_orderDetailThirdPartyFee')}
        value={paymentText(order.thirdPartyFee)}
      />
      <LabelledValue
        label={t('assets_orderDetailTotalFee')}
        value={paymentText(order.totalAmount)}
      />
    </div>
  );
}
