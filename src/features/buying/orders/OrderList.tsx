import { useLivePagedList } from '@/data/paging';
import { RecordList } from '@/views/records';
import { OrderCard } from './OrderCard';
import { type OrderQuery, showOrder } from './showOrder';

/** List of orders that keeps updating while it is displayed. */
export const OrderList = ({ query }: { readonly query: OrderQuery }) => (
  <RecordList
    {...useLivePagedList(query)}
    renderItem={(order) => <OrderCard order={order} onClick={() => showOrder(order, query)} />}
  />
);
