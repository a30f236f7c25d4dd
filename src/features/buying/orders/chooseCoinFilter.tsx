import type { QueryClient } from '@tanstack/react-query';
import { l10nTranslate } from '@/texts';
import { CoinIcon } from '@/ui-kit/CoinIcon/CoinIcon';
import { blockPageWhile } from '@/ui-kit/LoadingOverlay/blockPageWhile';
import { chooseFromSearch } from '@/ui-kit/SearchSheet/chooseFromSearch';
import { showToast } from '@/ui-kit/Toast/showToast';
import { coinsQuery } from '../queries';

/**
 * Lets the user filter the orders by coin. Returns "" for all coins, or undefined if the filter
 * stays the same. A coin on several networks is listed once.
 */
export async function chooseCoinFilter(client: QueryClient, selected: string) {
  const coins = await blockPageWhile(client.fetchQuery(coinsQuery).catch(() => null));
  if (!coins) return void showToast(l10nTranslate('assets_retryError'));
  const icons = new Map(coins.toReversed().map(({ crypto, icon }) => [crypto, icon]));
  const names = new Set(coins.map(({ crypto }) => crypto));
  const selection = await chooseFromSearch({
    title: l10nTranslate('assets_orderFilterTitle'),
    selected,
    items: [
      { code: '', label: l10nTranslate('assets_all') },
      ...Array.from(names, (name) => ({
        code: name,
        label: name,
        leading: <CoinIcon coin={name} source={icons.get(name)} size={20} />,
      })),
    ],
  });
  return selection?.code;
}
