import { lenientList, optional, record } from '@/lib/read';
import { type ApiResult, post } from '@/net/http';
import { type FuturesOrder, readFuturesOrder } from './FuturesOrder';

const readPage = record({ orderList: optional(lenientList(readFuturesOrder), []) });

/** Finished orders, the newest first. */
export const fetchFuturesOrderHistory = (
  page: number,
  limit: number,
  contractId?: number,
): Promise<ApiResult<{ readonly orderList: readonly FuturesOrder[] }>> =>
  post('/futures/api/order/history_order_list', {
    body: { page, limit, ...(contractId !== undefined && { contractId }) },
    read: readPage,
  });
