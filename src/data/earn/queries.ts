import { type QueryClient, queryOptions } from '@tanstack/react-query';
import { earnHoldingsQuery, reloadBalances } from '@/data/assets/accounts';
import {
  decimalOrZero,
  flagOrFalse,
  lenientList,
  optionalRecord,
  type Reader,
  record,
  textForm,
} from '@/lib/read';
import { dataOrThrow, get, post } from '@/net/http';
import { type EarnPosition, readPosition } from './EarnPosition';
import {
  type EarnProduct,
  type EarnProductDetail,
  isShown,
  readProduct,
  readProductDetail,
} from './EarnProduct';

/** With it begin the keys of all that changes when something is subscribed, paid or redeemed. */
export const EARN = 'earn';

const ask = <T>(path: string, read: Reader<T>, signal?: AbortSignal) =>
  get(path, { read, ...(signal && { signal }) }).then(dataOrThrow<T>);

/** A page that appears asks anew: products open and close, and interest comes in. */
const staleTime = 0;

const readProducts: Reader<readonly EarnProduct[]> = (value) =>
  lenientList(readProduct)(value).filter(isShown);

/** Where nothing is on, the exchange may have nothing to say. */
const readSwitches = optionalRecord({
  globalEnabled: flagOrFalse,
  symbols: lenientList(
    record({ symbol: textForm, annualRate: decimalOrZero, enabled: flagOrFalse }),
  ),
});

export type AutoSubscription = ReturnType<typeof readSwitches>;

/** Every coin by itself comes to the same, but for those that come later. */
export const isAllOn = ({ globalEnabled, symbols }: AutoSubscription) =>
  globalEnabled || (symbols.length > 0 && symbols.every(({ enabled }) => enabled));

export const fetchAutoSubscription = (signal?: AbortSignal) =>
  ask('/api/earn/auto-subscribe/list/status', readSwitches, signal);

export const fetchPositions = (signal?: AbortSignal) =>
  ask('/api/earn/position/list', lenientList(readPosition), signal);

/** Answers needn't repeat what was asked for. */
export const earnQueries = {
  products: queryOptions({
    queryKey: [EARN, 'products'],
    staleTime,
    queryFn: ({ signal }) => ask('/api/earn/product/hot', readProducts, signal),
  }),
  product: (productId: string) =>
    queryOptions({
      queryKey: [EARN, 'product', productId],
      staleTime,
      queryFn: async ({ signal }) => {
        const asked = { body: { productId }, read: readProductDetail, signal };
        return { ...dataOrThrow(await post('/api/earn/product/detail', asked)), productId };
      },
    }),
  positions: queryOptions({
    queryKey: [EARN, 'positions'],
    staleTime,
    queryFn: ({ signal }) => fetchPositions(signal),
  }),
  position: (positionId: string) =>
    queryOptions({
      queryKey: [EARN, 'position', positionId],
      staleTime,
      queryFn: async ({ signal }) => {
        const asked = { query: { positionId }, read: readPosition, signal };
        return { ...dataOrThrow(await get('/api/earn/position/detail', asked)), positionId };
      },
    }),
  autoSubscription: queryOptions({
    queryKey: [EARN, 'autoSubscription'],
    staleTime,
    queryFn: ({ signal }) => fetchAutoSubscription(signal),
  }),
} as const;

/** For after something that moves money into a product or out of it: every page shows it at once. */
export async function reloadEarn(client: QueryClient) {
  await Promise.all([
    client.invalidateQueries({ queryKey: [EARN], refetchType: 'all' }),
    client.invalidateQueries({ ...earnHoldingsQuery, refetchType: 'all' }),
    reloadBalances(client, ['spot', 'earn', 'total', 'overview']),
  ]);
}

/**
 * Some of these coins have gone into earn, or out of it: how much is there now only the next answers tell. Until then
 * "Max" would mean the old sum.
 */
export function forgetEarn(client: QueryClient, coins: readonly string[]) {
  const without = (position: EarnPosition): EarnPosition =>
    coins.includes(position.symbol) ? { ...position, totalAmount: null } : position;
  client.setQueryData(earnQueries.positions.queryKey, (all) => all?.map(without));
  client.setQueriesData<EarnPosition>(
    { queryKey: [EARN, 'position'] },
    (one) => one && without(one),
  );
  client.setQueriesData<EarnProductDetail>({ queryKey: [EARN, 'product'] }, (one) =>
    one && coins.includes(one.coin) ? { ...one, positionAmount: null } : one,
  );
  client.setQueryData(
    earnHoldingsQuery.queryKey,
    (all) =>
      all && {
        ...all,
        symbols: all.symbols.map((one) =>
          coins.includes(one.symbol) ? { ...one, value: null } : one,
        ),
      },
  );
}
