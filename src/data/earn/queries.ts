import { type QueryClient, queryOptions } from '@tanstack/react-query';
import { earnHoldingsQuery, reloadBalances } from '@/data/assets/accounts';
import {
  decimalZeroIfMissing,
  flagOrFalse,
  lenientList,
  optionalRecord,
  type Reader,
  record,
  scalarText,
} from '@/lib/read';
import { dataOrThrow, get, post } from '@/net/http';
import { type EarnPosition, readPosition } from './EarnPosition';
import {
  type EarnProduct,
  type EarnProductDetail,
  isVisibleProduct,
  readProduct,
  readProductDetail,
} from './EarnProduct';

/**
 * First part of the query keys for everything that changes with a subscription, a payment of
 * interest or a redemption.
 */
export const EARN_QUERY_KEY = 'earn';

const fetchFrom = <T>(path: string, read: Reader<T>, signal?: AbortSignal) =>
  get(path, { read, ...(signal && { signal }) }).then(dataOrThrow<T>);

/** Reloaded whenever a page is opened: products open and close, and interest is paid. */
const staleTime = 0;

const readProducts: Reader<readonly EarnProduct[]> = (value) =>
  lenientList(readProduct)(value).filter(isVisibleProduct);

/** The exchange may send no data if auto-subscribe is off for all coins. */
const readAutoSubscription = optionalRecord({
  globalEnabled: flagOrFalse,
  symbols: lenientList(
    record({ symbol: scalarText, annualRate: decimalZeroIfMissing, enabled: flagOrFalse }),
  ),
});

export type AutoSubscription = ReturnType<typeof readAutoSubscription>;

/**
 * Returns whether auto-subscribe is on for all coins. The user can also turn it on for each
 * coin; that doesn't include coins that are listed later.
 */
export const isOnForAllCoins = ({ globalEnabled, symbols }: AutoSubscription) =>
  globalEnabled || (symbols.length > 0 && symbols.every(({ enabled }) => enabled));

export const fetchAutoSubscription = (signal?: AbortSignal) =>
  fetchFrom('/api/earn/auto-subscribe/list/status', readAutoSubscription, signal);

export const fetchPositions = (signal?: AbortSignal) =>
  fetchFrom('/api/earn/position/list', lenientList(readPosition), signal);

/** Responses may lack the ID from the request, so the queries add it. */
export const earnQueries = {
  products: queryOptions({
    queryKey: [EARN_QUERY_KEY, 'products'],
    staleTime,
    queryFn: ({ signal }) => fetchFrom('/api/earn/product/hot', readProducts, signal),
  }),
  product: (productId: string) =>
    queryOptions({
      queryKey: [EARN_QUERY_KEY, 'product', productId],
      staleTime,
      queryFn: async ({ signal }) => {
        const request = { body: { productId }, read: readProductDetail, signal };
        return { ...dataOrThrow(await post('/api/earn/product/detail', request)), productId };
      },
    }),
  positions: queryOptions({
    queryKey: [EARN_QUERY_KEY, 'positions'],
    staleTime,
    queryFn: ({ signal }) => fetchPositions(signal),
  }),
  position: (positionId: string) =>
    queryOptions({
      queryKey: [EARN_QUERY_KEY, 'position', positionId],
      staleTime,
      queryFn: async ({ signal }) => {
        const request = { query: { positionId }, read: readPosition, signal };
        return { ...dataOrThrow(await get('/api/earn/position/detail', request)), positionId };
      },
    }),
  autoSubscription: queryOptions({
    queryKey: [EARN_QUERY_KEY, 'autoSubscription'],
    staleTime,
    queryFn: ({ signal }) => fetchAutoSubscription(signal),
  }),
} as const;

/** Call this after coins were moved to or from a product, so that all pages show it immediately. */
export async function reloadEarn(client: QueryClient) {
  await Promise.all([
    client.invalidateQueries({ queryKey: [EARN_QUERY_KEY], refetchType: 'all' }),
    client.invalidateQueries({ ...earnHoldingsQuery, refetchType: 'all' }),
    reloadBalances(client, ['spot', 'earn', 'total', 'allAccounts']),
  ]);
}

/**
 * Marks the earn balances of these coins as unknown after they have changed, until the next
 * response arrives. Otherwise "Max" would still use the old balance.
 */
export function markEarnUnknown(client: QueryClient, coins: readonly string[]) {
  const withUnknownAmount = (position: EarnPosition): EarnPosition =>
    coins.includes(position.symbol) ? { ...position, totalAmount: null } : position;
  client.setQueryData(earnQueries.positions.queryKey, (positions) =>
    positions?.map(withUnknownAmount),
  );
  client.setQueriesData<EarnPosition>(
    { queryKey: [EARN_QUERY_KEY, 'position'] },
    (position) => position && withUnknownAmount(position),
  );
  client.setQueriesData<EarnProductDetail>({ queryKey: [EARN_QUERY_KEY, 'product'] }, (product) =>
    product && coins.includes(product.coin) ? { ...product, positionAmount: null } : product,
  );
  client.setQueryData(
    earnHoldingsQuery.queryKey,
    (holdings) =>
      holdings && {
        ...holdings,
        symbols: holdings.symbols.map((holding) =>
          coins.includes(holding.symbol) ? { ...holding, value: null } : holding,
        ),
      },
  );
}
