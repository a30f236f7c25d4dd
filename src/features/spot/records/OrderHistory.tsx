import { useLivePagedList } from '@/data/paging';
import { type OrderHistoryFilter, orderHistoryList, type SpotOrder } from '@/data/spot';
import { RecordList } from '@/views/records';
import { HistoryOrderCard } from '../orders/HistoryOrderCard';

const renderOrder = (order: SpotOrder) => <HistoryOrderCard order={order} />;

export const OrderHistory = ({ filter }: { readonly filter: OrderHistoryFilter }) => (
  <RecordList {...useLivePagedList(orderHistoryList(filter))} renderItem={renderOrder} />
);
