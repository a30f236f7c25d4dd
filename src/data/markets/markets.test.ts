import { onlineManager } from '@tanstack/react-query';
import {
  afterAll,
  afterEach,
  beforeAll,
  beforeEach,
  describe,
  expect,
  onTestFinished,
  test,
  vi,
} from 'vitest';
import { COINS } from '../../../sandbox/markets/coins';
import { beginScenario } from '../../../sandbox/scenarios';
import { startTestExchange, type TestExchange } from '../../../sandbox/testing';

const SPOT_INFO = '/spot/api/common/public_info_v7';
const KEPT = 'key_MarketInfoNotifier_MarketInfoCache_1';

let exchange: TestExchange;
beforeAll(async () => {
  exchange = await startTestExchange();
});
afterAll(() => exchange.close());

let stop = () => {};
beforeEach(() => {
  for (const level of ['debug', 'warn', 'error'] as const) {
    vi.spyOn(console, level).mockImplementation(() => {});
  }
});
afterEach(() => {
  stop();
  exchange.reset();
});

/** The app as it starts on a device that has `kept` symbols from an earlier run. */
async function start(kept?: unknown) {
  vi.resetModules();
  const [markets, streams, storage, { symbolTables }, { tickers }, { connectTo }, { stubSockets }] =
    await Promise.all([
      import('.'),
      import('@/net/streams'),
      import('@/platform/storage'),
      import('./symbols/symbolTables'),
      import('./tickers/MarketTickers'),
      import('@/net/http/testing/connectTo'),
      import('@/net/streams/testing/stubSockets'),
    ]);
  await connectTo(exchange);
  stubSockets();
  if (kept) await storage.keepAnswer(KEPT, kept);
  const stopMarkets = markets.startMarkets();
  stop = () => {
    stopMarkets();
    streams.spotPublicStream.close();
    streams.futuresPublicStream.close();
  };
  const table = () => symbolTables.spot.getState();
  const futures = () => symbolTables.future.getState();
  const isReady = () =>
    expect.poll(() =>
      markets.MARKET_TYPES.every((market) => markets.findSymbol(market, 'BTCUSDT')),
    );
  return {
    ...markets,
    isReady,
    table,
    futures,
    tickers,
    kept: () => storage.keptAnswer(KEPT, (copy) => copy),
  };
}

describe('symbols', () => {
  test('come from both markets, with what belongs to them', async () => {
    const app = await start();
    await app.isReady().toBe(true);
    expect(app.table().quotes).toEqual(['USDT', 'USDC', 'BTC']);
    expect(app.findSymbol('spot', 'ETHUSDC')).toMatchObject({ base: 'ETH', quote: 'USDC' });
    expect(app.findSymbol('future', 'BTCUSDT')).toMatchObject({
      multiplier: '0.0001',
      pricePrecision: 2,
      record: { id: 1, coinResultVo: { depthList: ['0.01', '0.1', '1', '10'] } },
    });
    expect(app.coinNetworks('BTC').BTC).toMatchObject({ depositConfirm: 2, tagType: 0 });
    expect(app.platformSwitch('is_deposit_open')).toBe('1');
  });

  test('that are broken are missing, the others aren’t', async () => {
    exchange.exchange().conditions.brokenRecords = true;
    const app = await start();
    await app.isReady().toBe(true);
    const spot = ['XRPUSDT', 'DOGEUSDT', 'ADAUSDT', 'TRXUSDT', 'XRPUSDC', 'SOLUSDT'];
    expect(spot.filter((symbol) => app.findSymbol('spot', symbol))).toEqual(['XRPUSDC', 'SOLUSDT']);
    expect([app.findCoin('XRP')?.icon, app.findCoin('DOGE')]).toEqual(['', undefined]);
    const sizes = [...app.futures().bySymbol.values()].map(({ multiplier }) => Number(multiplier));
    expect(sizes.length).toBeGreaterThan(10);
    expect(sizes.every((size) => size > 0)).toBe(true);
  });

  test('of the last run are there without a network; the new ones follow by themselves', async () => {
    const { kept } = await start();
    await expect.poll(kept).not.toBeNull();
    const symbols = await kept();
    stop();

    exchange.exchange().conditions.online = false;
    const app = await start(symbols);
    await expect.poll(() => app.findSymbol('spot', 'BTCUSDT')).toBeDefined();
    expect(app.areSymbolsFresh('spot')).toBe(false);
    await expect.poll(() => app.futures().status).toBe('failed');
    exchange.exchange().conditions.online = true;
    await expect.poll(() => app.futures().status, { timeout: 5000 }).toBe('ready');
    await expect.poll(() => app.areSymbolsFresh('spot')).toBe(true);
  }, 10_000);

  test('don’t wait for the next try when the exchange is back', async () => {
    exchange.exchange().conditions.online = false;
    const app = await start();
    await expect.poll(() => app.futures().status).toBe('failed');
    exchange.exchange().conditions.online = true;
    onlineManager.setOnline(false);
    onlineManager.setOnline(true);
    await expect.poll(() => app.futures().status, { timeout: 1500 }).toBe('ready');
  });

  test('a copy of another kind counts as none', async () => {
    const app = await start({ market: {} });
    await app.isReady().toBe(true);
  });

  test('are loaded again when the exchange lists another number of them, if need be twice', async () => {
    const app = await start();
    await app.isReady().toBe(true);
    exchange.exchange().conditions.forced = [
      { path: SPOT_INFO, times: 1, status: 502, code: '', msg: '', data: null, html: null },
    ];
    const [coin] = COINS;
    if (coin) exchange.exchange().markets.listSpot({ ...coin, name: 'NEWCOIN' }, 'USDT');
    await expect.poll(() => app.findSymbol('spot', 'NEWCOINUSDT'), { timeout: 8000 }).toBeDefined();
  }, 10_000);

  test('are new when they open, and loaded again', async () => {
    const [coin] = COINS;
    const opening = Date.now() + 2000;
    if (coin) exchange.exchange().markets.listSpot({ ...coin, name: 'SOON' }, 'USDT', opening);
    const app = await start();
    await app.isReady().toBe(true);
    const isNew = () => app.findSymbol('spot', 'SOONUSDT')?.isNew;
    // Other exchanges don't say so before it opens.
    Object.assign(app.findSymbol('spot', 'SOONUSDT') ?? {}, { isNew: false });
    await expect.poll(isNew, { timeout: 6000 }).toBe(true);
    expect(Date.now()).toBeGreaterThan(opening);
    const before = app.table().bySymbol;
    await expect.poll(() => app.table().bySymbol).not.toBe(before);
  }, 10_000);
});

test.each([
  ['after a while', 11],
  ['with its clock set back', -60],
])('symbols are loaded again when the app comes back %s', async (_, minutes) => {
  const page = Object.assign(new EventTarget(), { hidden: false });
  vi.stubGlobal('document', page);
  onTestFinished(() => {
    vi.useRealTimers();
    vi.unstubAllGlobals();
  });
  const show = (hidden: boolean) => {
    page.hidden = hidden;
    page.dispatchEvent(new Event('visibilitychange'));
  };
  const app = await start();
  await app.isReady().toBe(true);
  const before = app.futures().bySymbol;
  show(true);
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + minutes * 60_000 });
  show(false);
  await expect.poll(() => app.futures().bySymbol).not.toBe(before);
});

describe('channels follow what is shown:', () => {
  const channels = () =>
    Object.keys(exchange.exchange().streams.state().channels)
      .filter((name) => !name.includes('count'))
      .sort();

  test('one for each of a few symbols, one for all of many, and none for rows of a long list', async () => {
    const { tickers, table, isReady } = await start();
    await isReady().toBe(true);
    const row = tickers.spot.short.subscribe('BTCUSDT', () => {});
    await expect.poll(channels).toEqual(['spot market_btcusdt']);

    const symbols = [...table().bySymbol.keys()].filter((symbol) => symbol.endsWith('USDT'));
    const leaveList = tickers.spot.follow(symbols);
    await expect.poll(channels).toEqual(['spot market_usdt_roses']);
    await expect.poll(() => tickers.spot.short.get('DOGEUSDT')?.close).toBeDefined();

    leaveList();
    await expect.poll(channels).toEqual(['spot market_btcusdt']);
    row();
    await expect.poll(channels).toEqual([]);
  });

  test('a page about one contract has its own beside the common one', async () => {
    const { tickers, isReady } = await start();
    await isReady().toBe(true);
    tickers.future.full.subscribe('ETHUSDT', () => {});
    await expect.poll(() => tickers.future.full.get('ETHUSDT')?.signPrice).toMatch(/^\d+\.\d\d$/);
    expect(tickers.future.short.get('ETHUSDT')).toBe(tickers.future.full.get('ETHUSDT'));
    expect(channels()).toEqual(['futures market_e_ethusdt']);
  });

  test('a page begins with the price of the list that it was opened from', async () => {
    const { tickers } = await start();
    const listed = { close: '98.7', rose: '1.5', high: '99', low: '90', amount: '1000' };
    tickers.spot.short.set('SOLUSDT', listed);
    tickers.spot.full.subscribe('SOLUSDT', () => {});
    expect(tickers.spot.full.get('SOLUSDT')).toMatchObject({ ...listed, vol: '' });
  });

  test('an old price that is brought back reaches the page that is open already', async () => {
    const { tickers } = await start();
    const old = { close: '98.7', rose: '1.5', high: '99', low: '90', amount: '1000' };
    tickers.spot.full.subscribe('SOLUSDT', () => {});
    tickers.spot.restore('SOLUSDT', old);
    expect(tickers.spot.full.get('SOLUSDT')).toMatchObject({ ...old, isLive: false });
  });

  test('a price is live as long as somebody follows it, and the stream is there', async () => {
    const { tickers, isReady } = await start();
    await isReady().toBe(true);
    const { full } = tickers.future;
    const isLive = () => full.get('ETHUSDT')?.isLive;
    const leave = full.subscribe('ETHUSDT', () => {});
    await expect.poll(isLive).toBe(true);
    leave();
    const leaveToo = full.subscribe('ETHUSDT', () => {});
    expect(isLive()).toBe(true);
    beginScenario(exchange.exchange(), 'stream gap', { seconds: 600 });
    await expect.poll(isLive).toBe(false);
    leaveToo();
  });
});
