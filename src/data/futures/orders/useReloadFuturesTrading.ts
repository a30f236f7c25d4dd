import { useQueryClient } from '@tanstack/react-query';
import { reloadBalances } from '@/data/assets/accounts';
import { positionList } from '@/data/futures/account';
import { activeBonusQuery, feeCouponQuery } from './bonus/activeBonus';
import { orderList, triggerOrderList } from './openOrders';

/**
 * Returns a function that reloads everything that placing or cancelling an order may have changed.
 * Called after every outcome.
 */
export function useReloadFuturesTrading() {
  const client = useQueryClient();
  return () => {
    void reloadBalances(client, ['futures', 'total'], { coins: 'active' });
    for (const { queryKey } of [activeBonusQuery, feeCouponQuery]) {
      void client.invalidateQueries({ queryKey });
    }
    for (const list of [orderList, triggerOrderList, positionList]) void list.reload();
  };
}
