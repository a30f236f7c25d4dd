import { useLivePagedList } from '@/data/paging';
import { type OrderHistoryFilter, type SpotOrder, spotOrderHistoryQuery } from '@/data/spot';
import { RecordList } from '@/views/records';
import { HistoryOrderCard } from '../orders/HistoryOrderCard';

const renderOrder = (order: SpotOrder) => <HistoryOrderCard order={order} />;

export const OrderHistory = ({ filter }: { readonly filter: OrderHistoryFilter }) => (
  <RecordList {...useLivePagedList(spotOrderHistoryQuery(filter))} renderItem={renderOrder} />
);
