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
const OWN_NAMES = ['USDT', 'USDTERC20', 'USDTBEP20', 'USDTSOL', 'USDTTON'];

type Networks = Record<string, Record<string, unknown> | undefined>;

let exchange: TestExchange;
let information: { market: { followCoinList: Networks; coinList: Networks } };

beforeAll(async () => {
  for (const level of ['debug', 'warn', 'error'] as const)
    vi.spyOn(console, level).mockReturnValue();
  exchange = await startTestExchange();
  information = await exchange.dataOf(INFO.slice(1), {});
});
afterAll(() => exchange.close());
beforeEach(() => exchange.reset());
afterEach(() => vi.unstubAllGlobals());

/** A new run of the app, which may have kept some networks of the last one. */
async function newRun(kept?: Networks) {
  vi.resetModules();
  const [{ networksQuery }, storage, { createQueryClient }, { connectTo }] = await Promise.all([
    import('.'),
    import('@/platform/storage'),
    import('@/net/http'),
    import('@/net/http/testing/connectTo'),
  ]);
  await connectTo(exchange);
  if (kept) await storage.keepAnswer('key_FollowCoinList', kept);
  return { networksQuery, client: createQueryClient() };
}

async function networksOf(coin: string, kept?: Networks) {
  const { networksQuery, client } = await newRun(kept);
  return client.fetchQuery({ ...networksQuery('withdraw', coin), retry: false });
}

const networksOfUsdt = (kept?: Networks) => networksOf('USDT', kept);

/** What requests will call them. */
const namesOfUsdt = async (kept?: Networks) => (await networksOfUsdt(kept)).map(({ name }) => name);

const openToUsdt = async () =>
  (await networksOfUsdt()).flatMap(({ name, withdrawOpen }) => (withdrawOpen === 1 ? [name] : []));

/** The exchange tells which coins have which networks, or fails. */
async function tell(networks: Networks | null, more = {}) {
  const { market } = information;
  const told = { ...market, followCoinList: networks, ...more };
  const data = networks && { ...information, market: told };
  const answer = { path: INFO, times: 9, code: data ? '0' : '500', data };
  await exchange.ask('sandbox/scenario', { name: 'default', answers: [answer] });
}

/** USDT's network on Solana can't be read, that of TON has opened since. */
function withGaps(): Networks {
  const networks = information.market.followCoinList;
  const { SOL: _, TON: __, ...USDT } = networks.USDT ?? {};
  return { ...networks, USDT: { ...USDT, SOL: 'broken' } };
}

test('a network is asked for by the name that it has for this coin', async () => {
  expect(await namesOfUsdt()).toEqual(OWN_NAMES);
});

test.each([null, {}])('without these names there is no network: "SOL" is a coin', async (told) => {
  await tell(told);
  await expect(namesOfUsdt()).rejects.toThrow();
  expect(await namesOfUsdt(information.market.followCoinList)).toEqual(OWN_NAMES);
  expect(await namesOfUsdt(withGaps())).toEqual(OWN_NAMES.slice(0, 3));
});

test('the networks are there also while no pair is traded', async () => {
  await tell(information.market.followCoinList, { market: {} });
  expect(await namesOfUsdt()).toEqual(OWN_NAMES);
});

test('a network that lacks such a name doesn’t pass for another coin', async () => {
  await tell(withGaps());
  expect(await namesOfUsdt()).toEqual(OWN_NAMES.slice(0, 3));
  const { USDT, ...others } = information.market.followCoinList;
  await tell({ ...others, USDT: { ...USDT, SOL: { showName: 'SOL', mainChainName: 'SOL' } } });
  expect(await namesOfUsdt()).not.toContain('SOL');
  // Neither SOL nor TON is traded, but both can be held.
  const { SOL: _, TON: __, ...traded } = withGaps();
  const { SOL: ___, TON: ____, ...coinList } = information.market.coinList;
  await tell(traded, { coinList });
  expect(await namesOfUsdt()).toEqual(OWN_NAMES.slice(0, 3));
});

test('a network that is shown under the coin’s name isn’t asked for by it', async () => {
  const { USDT = {}, ...others } = information.market.followCoinList;
  const shown = Object.entries(USDT).map(([key, one]) => [
    key,
    { ...Object(one), showName: 'USDT' },
  ]);
  await tell({ ...others, USDT: Object.fromEntries(shown) });
  const networks = await networksOfUsdt();
  expect(networks.map(({ showName }) => showName)).toEqual(OWN_NAMES);
});

test('the coin’s own network is there as soon as it has opened', async () => {
  const { SOL, ...others } = information.market.followCoinList;
  const { SOL: _, ...bridged } = SOL ?? {};
  const BEP20 = { name: 'SOLBEP20', showName: 'SOLBEP20', mainChainName: 'BEP20' };
  await tell({ ...others, SOL: { ...bridged, BEP20 } });
  expect((await networksOf('SOL')).map(({ name }) => name)).toEqual(['SOLBEP20', 'SOL']);
});

/** How many milliseconds the answers of some paths take, by the ends of their names. */
function delay(late: Readonly<Record<string, number>>) {
  const realFetch = fetch;
  vi.stubGlobal('fetch', async (...request: Parameters<typeof fetch>) => {
    const path = String(request[0] instanceof Request ? request[0].url : request[0]);
    const wait = Object.entries(late).find(([end]) => path.endsWith(end))?.[1] ?? 0;
    await new Promise((resolve) => setTimeout(resolve, wait));
    return realFetch(...request);
  });
}

test('what is on offer counts also where it has come late, and the names even later', async () => {
  delay({ networks: 5200, public_info_v7: 5600 });
  expect(await openToUsdt()).toEqual(OWN_NAMES.filter((name) => name !== 'USDTTON'));
});

test('the networks of an earlier run count where today’s take longer than anybody waits', async () => {
  const kept = information.market.followCoinList;
  delay({ public_info_v7: 9000 });
  const begun = Date.now();
  expect(await namesOfUsdt(kept)).toEqual(OWN_NAMES);
  expect(Date.now() - begun).toBeLessThan(8000);
});

test('today’s networks follow those of an earlier run, also where they come before the offer', async () => {
  delay({ networks: 4500, public_info_v7: 3800 });
  const { networksQuery, client } = await newRun(withGaps());
  const observer = new QueryObserver(client, networksQuery('withdraw', 'USDT'));
  onTestFinished(observer.subscribe(() => {}));
  const names = () => observer.getCurrentResult().data?.map(({ name }) => name);
  await expect.poll(names).toEqual(OWN_NAMES.slice(0, 3));
  await expect.poll(names).toEqual(OWN_NAMES);
});

test('a coin that is its own network has no limits of its own: those of its costs count', async () => {
  const path = '/spot/api/transaction/withdraw/coins/NEW/networks';
  const answers = [{ path, code: '0', data: [{ name: 'NEW' }] }];
  await exchange.ask('sandbox/scenario', { name: 'default', answers });
  const { networksQuery, client } = await newRun(information.market.followCoinList);
  const [{ balanceQueries }, { readSpotAccount }] = await Promise.all([
    import('@/data/assets/accounts'),
    import('@/data/assets/accounts/SpotAccount'),
  ]);
  const allCoinMap = { NEW: { coinName: 'NEW', withdrawOpen: 1, normal_balance: '5' } };
  client.setQueryData(balanceQueries.spot.queryKey, readSpotAccount({ allCoinMap }));
  expect(await client.fetchQuery(networksQuery('withdraw', 'NEW'))).toMatchObject([
    { name: 'NEW', withdrawOpen: 1, withdrawMin: null, withdrawMax: null },
  ]);
});
