import { usePagedList } from '@/data/paging';
import { type OrderHistoryFilter, orderHistoryList, type SpotOrder } from '@/data/spotOrders';
import { HistoryOrderCard } from '../orders/HistoryOrderCard';
import { RecordList } from './RecordList';

const renderOrder = (order: SpotOrder) => <HistoryOrderCard order={order} />;

export const OrderHistory = ({ filter }: { readonly filter: OrderHistoryFilter }) => (
  <RecordList {...usePagedList(orderHistoryList(filter))} renderItem={renderOrder} />
);
