import type { QueryClient } from '@tanstack/react-query';
import { balanceQueries } from '@/data/balances';
import { SPOT_ORDER_LISTS } from './lists/orderLists';

/** Everything that an order changes when it is placed, filled or cancelled. */
export function reloadSpotAccount(client: QueryClient) {
  void client.invalidateQueries({ queryKey: balanceQueries.spot.queryKey });
  void client.invalidateQueries({ queryKey: [SPOT_ORDER_LISTS] });
}
