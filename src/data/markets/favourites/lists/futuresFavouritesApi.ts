import { loadSymbols } from '@/data/markets';
import { anything, text } from '@/lib/read';
import { post, type RequestSession, responseIsSuccess } from '@/net/http';
import type { FavouritesApi } from './FavouriteList';
import { DEFAULT_GROUP, type Favourite } from './favouriteChange';

/**
 * The exchange stores the list as a text such as "12=1,7=3": contract IDs with their colour groups.
 */
export function futuresFavouritesApi(session: RequestSession): FavouritesApi {
  /**
   * Entries of contracts that aren't listed at the moment. They aren't displayed, but are sent back
   * with each change, otherwise the exchange would delete them.
   */
  let unlisted: readonly string[] = [];

  return {
    async load() {
      const path = '/futures/api/contract_optional_list_V2';
      const result = await post(path, { body: {}, read: text, session });
      if (!responseIsSuccess(result)) return null;
      const items = (result.data ?? '').split(',').filter(Boolean);
      if (items.length === 0) {
        unlisted = [];
        return [];
      }
      const contracts = await loadSymbols('future');
      if (contracts.size === 0) return null;
      const symbols = new Map(
        [...contracts.values()].map(({ symbol, record }) => [String(record.id), symbol]),
      );
      const isListed = (item: string) => {
        const [id = '', ...groups] = item.split('=');
        return groups.length === 1 && symbols.has(id);
      };
      unlisted = items.filter((item) => !isListed(item));
      return items.filter(isListed).map((item): Favourite => {
        const [id = '', group] = item.split('=');
        const symbol = symbols.get(id) ?? '';
        return { market: 'future', symbol, group: Number(group) || DEFAULT_GROUP };
      });
    },
    sendsWholeList: () => true,
    async save(_change, next) {
      const contracts = await loadSymbols('future');
      const items = next.flatMap(({ symbol, group }) => {
        const contract = contracts.get(symbol);
        return contract ? [`${contract.record.id}=${group}`] : [];
      });
      const body = { contractOptionalList: [...items, ...unlisted].join(',') };
      const path = '/futures/api/contract_optional_set_V2';
      return responseIsSuccess(await post(path, { body, read: anything, session }));
    },
  };
}
