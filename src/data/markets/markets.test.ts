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
const CACHE_KEY = 'key_MarketInfoNotifier_MarketInfoCache_1';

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

/** Starts the app on a device that has cached these symbols. */
async function start(cachedSymbols?: unknown) {
  vi.resetModules();
  const [
    markets,
    streams,
    storage,
    { symbolTables },
    { tickers },
    { connectTo },
    { installWebSocket },
  ] = await Promise.all([
    import('.'),
    import('@/net/streams'),
    import('@/platform/storage'),
    import('./symbols/symbolTables'),
    import('./tickers/MarketTickers'),
    import('@/net/http/testing/connectTo'),
    import('@/net/streams/testing/installWebSocket'),
  ]);
  await connectTo(exchange);
  installWebSocket();
  if (cachedSymbols) await storage.cacheResponse(CACHE_KEY, cachedSymbols);
  const stopMarkets = markets.startMarkets();
  stop = () => {
    stopMarkets();
    streams.spotPublicStream.close();
    streams.futuresPublicStream.close();
  };
  const spotTable = () => symbolTables.spot.getState();
  const futuresTable = () => symbolTables.future.getState();
  const untilLoaded = () =>
    expect
      .poll(() => markets.MARKET_TYPES.every((market) => markets.findSymbol(market, 'BTCUSDT')))
      .toBe(true);
  return {
    ...markets,
    untilLoaded,
    spotTable,
    futuresTable,
    tickers,
    cachedSymbols: () => storage.cachedResponse(CACHE_KEY, (copy) => copy),
  };
}

describe('symbols', () => {
  test('loads pairs and contracts, with their coins, networks and settings', async () => {
    const app = await start();
    await app.untilLoaded();
    expect(app.spotTable().quotes).toEqual(['USDT', 'USDC', 'BTC']);
    expect(app.findSymbol('spot', 'ETHUSDC')).toMatchObject({ base: 'ETH', quote: 'USDC' });
    expect(app.findSymbol('future', 'BTCUSDT')).toMatchObject({
      multiplier: '0.0001',
      pricePrecision: 2,
      record: { id: 1, coinResultVo: { depthList: ['0.01', '0.1', '1', '10'] } },
    });
    expect(app.coinNetworks('BTC').BTC).toMatchObject({ depositConfirm: 2, tagType: 0 });
    expect(app.platformSwitch('is_deposit_open')).toBe('1');
  });

  test('skips broken records, and loads the others', async () => {
    exchange.exchange().conditions.sendsBrokenRecords = true;
    const app = await start();
    await app.untilLoaded();
    const spot = ['XRPUSDT', 'DOGEUSDT', 'ADAUSDT', 'TRXUSDT', 'XRPUSDC', 'SOLUSDT'];
    expect(spot.filter((symbol) => app.findSymbol('spot', symbol))).toEqual(['XRPUSDC', 'SOLUSDT']);
    expect([app.findCoin('XRP')?.icon, app.findCoin('DOGE')]).toEqual(['', undefined]);
    const sizes = [...app.futuresTable().bySymbol.values()].map(({ multiplier }) =>
      Number(multiplier),
    );
    expect(sizes.length).toBeGreaterThan(10);
    expect(sizes.every((size) => size > 0)).toBe(true);
  });

  test('shows the cached symbols without a network, and loads the current ones when it returns', async () => {
    const { cachedSymbols } = await start();
    await expect.poll(cachedSymbols).not.toBeNull();
    const symbols = await cachedSymbols();
    stop();

    exchange.exchange().conditions.online = false;
    const app = await start(symbols);
    await expect.poll(() => app.findSymbol('spot', 'BTCUSDT')).toBeDefined();
    expect(app.areSymbolsFresh('spot')).toBe(false);
    await expect.poll(() => app.futuresTable().status).toBe('failed');
    exchange.exchange().conditions.online = true;
    await expect.poll(() => app.futuresTable().status, { timeout: 5000 }).toBe('ready');
    await expect.poll(() => app.areSymbolsFresh('spot')).toBe(true);
  }, 10_000);

  test('retries immediately when the exchange can be reached again', async () => {
    exchange.exchange().conditions.online = false;
    const app = await start();
    await expect.poll(() => app.futuresTable().status).toBe('failed');
    exchange.exchange().conditions.online = true;
    onlineManager.setOnline(false);
    onlineManager.setOnline(true);
    await expect.poll(() => app.futuresTable().status, { timeout: 1500 }).toBe('ready');
  });

  test('ignores a cached copy with another structure', async () => {
    const app = await start({ market: {} });
    await app.untilLoaded();
  });

  test('reloads the symbols when the exchange reports another number of them, and retries after a failure', async () => {
    const app = await start();
    await app.untilLoaded();
    exchange.exchange().conditions.forcedResponses = [
      { path: SPOT_INFO, times: 1, status: 502, code: '', msg: '', data: null, html: null },
    ];
    const [coin] = COINS;
    if (coin) exchange.exchange().markets.listSpot({ ...coin, name: 'NEWCOIN' }, 'USDT');
    await expect.poll(() => app.findSymbol('spot', 'NEWCOINUSDT'), { timeout: 8000 }).toBeDefined();
  }, 10_000);

  test('marks a symbol as new when it opens for trading, and reloads the symbols', async () => {
    const [coin] = COINS;
    const opening = Date.now() + 2000;
    if (coin) exchange.exchange().markets.listSpot({ ...coin, name: 'SOON' }, 'USDT', opening);
    const app = await start();
    await app.untilLoaded();
    const isNew = () => app.findSymbol('spot', 'SOONUSDT')?.isNew;
    // The sandbox already marks the symbol as new, but the app mustn't depend on that.
    Object.assign(app.findSymbol('spot', 'SOONUSDT') ?? {}, { isNew: false });
    await expect.poll(isNew, { timeout: 6000 }).toBe(true);
    expect(Date.now()).toBeGreaterThan(opening);
    const before = app.spotTable().bySymbol;
    await expect.poll(() => app.spotTable().bySymbol).not.toBe(before);
  }, 10_000);
});

test.each([
  ['after eleven minutes', 11],
  ['after the clock was set back', -60],
])('reloads the symbols when the app returns to the foreground %s', async (_, minutes) => {
  const page = Object.assign(new EventTarget(), { hidden: false });
  vi.stubGlobal('document', page);
  onTestFinished(() => {
    vi.useRealTimers();
    vi.unstubAllGlobals();
  });
  const setHidden = (hidden: boolean) => {
    page.hidden = hidden;
    page.dispatchEvent(new Event('visibilitychange'));
  };
  const app = await start();
  await app.untilLoaded();
  const before = app.futuresTable().bySymbol;
  setHidden(true);
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + minutes * 60_000 });
  setHidden(false);
  await expect.poll(() => app.futuresTable().bySymbol).not.toBe(before);
});

describe('channels for prices', () => {
  const channels = () =>
    Object.keys(exchange.exchange().streams.state().channels)
      .filter((name) => !name.includes('count'))
      .sort();

  test('subscribes to each of a few symbols, but to one common channel for a long list', async () => {
    const { tickers, spotTable, untilLoaded } = await start();
    await untilLoaded();
    const unsubscribeRow = tickers.spot.short.subscribe('BTCUSDT', () => {});
    await expect.poll(channels).toEqual(['spot market_btcusdt']);

    const symbols = [...spotTable().bySymbol.keys()].filter((symbol) => symbol.endsWith('USDT'));
    const unfollowList = tickers.spot.follow(symbols);
    await expect.poll(channels).toEqual(['spot market_usdt_roses']);
    await expect.poll(() => tickers.spot.short.get('DOGEUSDT')?.close).toBeDefined();

    unfollowList();
    await expect.poll(channels).toEqual(['spot market_btcusdt']);
    unsubscribeRow();
    await expect.poll(channels).toEqual([]);
  });

  test('subscribes to the channel of a single contract, which includes the mark price', async () => {
    const { tickers, untilLoaded } = await start();
    await untilLoaded();
    tickers.future.full.subscribe('ETHUSDT', () => {});
    await expect.poll(() => tickers.future.full.get('ETHUSDT')?.signPrice).toMatch(/^\d+\.\d\d$/);
    expect(tickers.future.short.get('ETHUSDT')).toBe(tickers.future.full.get('ETHUSDT'));
    expect(channels()).toEqual(['futures market_e_ethusdt']);
  });

  test('starts a page with the price from the list that it was opened from', async () => {
    const { tickers } = await start();
    const listed = { close: '98.7', rose: '1.5', high: '99', low: '90', amount: '1000' };
    tickers.spot.short.set('SOLUSDT', listed);
    tickers.spot.full.subscribe('SOLUSDT', () => {});
    expect(tickers.spot.full.get('SOLUSDT')).toMatchObject({ ...listed, vol: '' });
  });

  test('passes a restored price on to a page that is already open', async () => {
    const { tickers } = await start();
    const old = { close: '98.7', rose: '1.5', high: '99', low: '90', amount: '1000' };
    tickers.spot.full.subscribe('SOLUSDT', () => {});
    tickers.spot.restore('SOLUSDT', old);
    expect(tickers.spot.full.get('SOLUSDT')).toMatchObject({ ...old, isLive: false });
  });

  test('marks a price as live while it is followed and the stream is connected', async () => {
    const { tickers, untilLoaded } = await start();
    await untilLoaded();
    const { full } = tickers.future;
    const isLive = () => full.get('ETHUSDT')?.isLive;
    const unsubscribe = full.subscribe('ETHUSDT', () => {});
    await expect.poll(isLive).toBe(true);
    unsubscribe();
    const unsubscribeAgain = full.subscribe('ETHUSDT', () => {});
    expect(isLive()).toBe(true);
    beginScenario(exchange.exchange(), 'stream gap', { seconds: 600 });
    await expect.poll(isLive).toBe(false);
    unsubscribeAgain();
  });
});
