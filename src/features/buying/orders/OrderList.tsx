import { useLivePagedList } from '@/data/paging';
import { RecordList } from '@/views/records';
import { OrderCard } from './OrderCard';
import { type OrderQuery, showOrder } from './showOrder';

/** How the orders get on is seen while one looks. */
export const OrderList = ({ query }: { readonly query: OrderQuery }) => (
  <RecordList
    {...useLivePagedList(query)}
    renderItem={(order) => <OrderCard order={order} onClick={() => showOrder(order, query)} />}
  />
);
