import { QueryObserver } from '@tanstack/react-query';
import {
  afterAll,
  afterEach,
  beforeAll,
  beforeEach,
  expect,
  onTestFinished,
  test,
  vi,
} from 'vitest';
import { startTestExchange, type TestExchange } from '../../../sandbox/testing';

const INFO = '/spot/api/common/public_info_v7';
const USDT_NETWORKS = ['USDT', 'USDTERC20', 'USDTBEP20', 'USDTSOL', 'USDTTON'];

type Networks = Record<string, Record<string, unknown> | undefined>;

let exchange: TestExchange;
let publicInfo: { market: { followCoinList: Networks; coinList: Networks } };

beforeAll(async () => {
  for (const level of ['debug', 'warn', 'error'] as const)
    vi.spyOn(console, level).mockReturnValue();
  exchange = await startTestExchange();
  publicInfo = await exchange.requestData(INFO.slice(1), {});
});
afterAll(() => exchange.close());
beforeEach(() => exchange.reset());
afterEach(() => vi.unstubAllGlobals());

/** Restarts the app. `cachedNetworks` are from the last run. */
async function restartApp(cachedNetworks?: Networks) {
  vi.resetModules();
  const [{ networksQuery }, storage, { createQueryClient }, { connectTo }] = await Promise.all([
    import('.'),
    import('@/platform/storage'),
    import('@/net/http'),
    import('@/net/http/testing/connectTo'),
  ]);
  await connectTo(exchange);
  if (cachedNetworks) await storage.cacheResponse('key_FollowCoinList', cachedNetworks);
  return { networksQuery, client: createQueryClient() };
}

async function networksOf(coin: string, cachedNetworks?: Networks) {
  const { networksQuery, client } = await restartApp(cachedNetworks);
  return client.fetchQuery({ ...networksQuery('withdraw', coin), retry: false });
}

const networksOfUsdt = (cachedNetworks?: Networks) => networksOf('USDT', cachedNetworks);

/** Returns the names that requests use for USDT's networks. */
const namesOfUsdt = async (cachedNetworks?: Networks) =>
  (await networksOfUsdt(cachedNetworks)).map(({ name }) => name);

const openNetworksOfUsdt = async () =>
  (await networksOfUsdt()).flatMap(({ name, withdrawOpen }) => (withdrawOpen === 1 ? [name] : []));

/** Makes the exchange send these networks, or fail if they are null. */
async function sendNetworks(networks: Networks | null, more = {}) {
  const { market } = publicInfo;
  const changedMarket = { ...market, followCoinList: networks, ...more };
  const data = networks && { ...publicInfo, market: changedMarket };
  const response = { path: INFO, times: 9, code: data ? '0' : '500', data };
  await exchange.request('sandbox/scenario', { name: 'default', responses: [response] });
}

/**
 * Returns the networks of all coins. USDT's network on Solana is unreadable, and its network on TON
 * is missing.
 */
function withGaps(): Networks {
  const networks = publicInfo.market.followCoinList;
  const { SOL: _, TON: __, ...USDT } = networks.USDT ?? {};
  return { ...networks, USDT: { ...USDT, SOL: 'broken' } };
}

test("returns the names by which requests refer to a coin's networks", async () => {
  expect(await namesOfUsdt()).toEqual(USDT_NETWORKS);
});

test.each([null, {}])(
  `throws if the exchange sends %j as the networks and none are cached, as "SOL" would mean the coin`,
  async (networks) => {
    await sendNetworks(networks);
    await expect(namesOfUsdt()).rejects.toThrow();
    expect(await namesOfUsdt(publicInfo.market.followCoinList)).toEqual(USDT_NETWORKS);
    expect(await namesOfUsdt(withGaps())).toEqual(USDT_NETWORKS.slice(0, 3));
  },
);

test('returns the networks even while no pair is listed', async () => {
  await sendNetworks(publicInfo.market.followCoinList, { market: {} });
  expect(await namesOfUsdt()).toEqual(USDT_NETWORKS);
});

test("skips a network without its own name in requests, so that it isn't mistaken for a coin", async () => {
  await sendNetworks(withGaps());
  expect(await namesOfUsdt()).toEqual(USDT_NETWORKS.slice(0, 3));
  const { USDT, ...others } = publicInfo.market.followCoinList;
  await sendNetworks({
    ...others,
    USDT: { ...USDT, SOL: { showName: 'SOL', mainChainName: 'SOL' } },
  });
  expect(await namesOfUsdt()).not.toContain('SOL');
  // SOL and TON aren't traded, but users can hold them.
  const { SOL: _, TON: __, ...traded } = withGaps();
  const { SOL: ___, TON: ____, ...coinList } = publicInfo.market.coinList;
  await sendNetworks(traded, { coinList });
  expect(await namesOfUsdt()).toEqual(USDT_NETWORKS.slice(0, 3));
});

test("doesn't display a network under the name of the coin", async () => {
  const { USDT = {}, ...others } = publicInfo.market.followCoinList;
  const namedLikeCoin = Object.entries(USDT).map(([key, network]) => [
    key,
    { ...Object(network), showName: 'USDT' },
  ]);
  await sendNetworks({ ...others, USDT: Object.fromEntries(namedLikeCoin) });
  const networks = await networksOfUsdt();
  expect(networks.map(({ showName }) => showName)).toEqual(USDT_NETWORKS);
});

test("adds the coin's own network as soon as it is offered", async () => {
  const { SOL, ...others } = publicInfo.market.followCoinList;
  const { SOL: _, ...bridged } = SOL ?? {};
  const BEP20 = { name: 'SOLBEP20', showName: 'SOLBEP20', mainChainName: 'BEP20' };
  await sendNetworks({ ...others, SOL: { ...bridged, BEP20 } });
  expect((await networksOf('SOL')).map(({ name }) => name)).toEqual(['SOLBEP20', 'SOL']);
});

/** Delays responses. `delays` contains the end of each path, and the delay in milliseconds. */
function delay(delays: Readonly<Record<string, number>>) {
  const realFetch = fetch;
  vi.stubGlobal('fetch', async (...request: Parameters<typeof fetch>) => {
    const path = String(request[0] instanceof Request ? request[0].url : request[0]);
    const wait = Object.entries(delays).find(([end]) => path.endsWith(end))?.[1] ?? 0;
    await new Promise((resolve) => setTimeout(resolve, wait));
    return realFetch(...request);
  });
}

test('uses the offered networks even if they arrive late, and the configuration arrives after them', async () => {
  delay({ networks: 5200, public_info_v7: 5600 });
  expect(await openNetworksOfUsdt()).toEqual(USDT_NETWORKS.filter((name) => name !== 'USDTTON'));
});

test('uses the cached networks if the current ones take too long', async () => {
  const cachedNetworks = publicInfo.market.followCoinList;
  delay({ public_info_v7: 9000 });
  const startedAt = Date.now();
  expect(await namesOfUsdt(cachedNetworks)).toEqual(USDT_NETWORKS);
  expect(Date.now() - startedAt).toBeLessThan(8000);
});

test('replaces the cached networks by the current ones, even if those arrive before the offered networks', async () => {
  delay({ networks: 4500, public_info_v7: 3800 });
  const { networksQuery, client } = await restartApp(withGaps());
  const observer = new QueryObserver(client, networksQuery('withdraw', 'USDT'));
  onTestFinished(observer.subscribe(() => {}));
  const names = () => observer.getCurrentResult().data?.map(({ name }) => name);
  await expect.poll(names).toEqual(USDT_NETWORKS.slice(0, 3));
  await expect.poll(names).toEqual(USDT_NETWORKS);
});

test('returns no limits for a coin that is its own network', async () => {
  const path = '/spot/api/transaction/withdraw/coins/NEW/networks';
  const responses = [{ path, code: '0', data: [{ name: 'NEW' }] }];
  await exchange.request('sandbox/scenario', { name: 'default', responses });
  const { networksQuery, client } = await restartApp(publicInfo.market.followCoinList);
  const [{ balanceQueries }, { readCoinHoldings }] = await Promise.all([
    import('@/data/assets/accounts'),
    import('@/data/assets/accounts/CoinHoldings'),
  ]);
  const allCoinMap = { NEW: { coinName: 'NEW', withdrawOpen: 1, normal_balance: '5' } };
  client.setQueryData(balanceQueries.spot.queryKey, readCoinHoldings({ allCoinMap }));
  expect(await client.fetchQuery(networksQuery('withdraw', 'NEW'))).toMatchObject([
    { name: 'NEW', withdrawOpen: 1, withdrawMin: null, withdrawMax: null },
  ]);
});
