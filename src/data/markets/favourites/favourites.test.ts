/*
 * Runs the favourites against a test exchange, from a tap on a star to what the exchange has
 * stored. Tests open the app with `openApp` or `openSignedIn`, act through the exported functions,
 * and compare the displayed lists and messages with the stored ones. Favourites stored before the
 * app opens are there for its first load; those stored afterwards play the part of another device.
 * All tests share one exchange, which is reset before each of them.
 */
import { onlineManager } from '@tanstack/react-query';
import { afterAll, beforeAll, beforeEach, describe, expect, test, vi } from 'vitest';
import { startApp } from '@/session/testing/startApp';
import { futuresAccountOf } from '../../../../sandbox/features/futures/FuturesAccount';
import { favouritesOf } from '../../../../sandbox/features/markets/favourites';
import { profileOf } from '../../../../sandbox/features/session';
import { startTestExchange, type TestExchange } from '../../../../sandbox/testing';

const DEMO_UID = '10000001';
const SECOND_UID = '10000002';

let exchange: TestExchange;
beforeAll(async () => {
  exchange = await startTestExchange();
});
beforeEach(() => exchange.reset());
afterAll(() => exchange.close());

function accountOf(uid = DEMO_UID) {
  const account = exchange.exchange().accounts.find(uid);
  if (!account) throw new Error(`There is no account ${uid}`);
  return account;
}

/**
 * Returns the favourites that the exchange has stored for a user, as their other devices would see
 * them.
 */
const savedFavourites = (market: 'spot' | 'futures', uid = DEMO_UID) =>
  favouritesOf(exchange.exchange(), accountOf(uid)).lists[market];

/**
 * The HTTP status stays 200, so the failure lies only in `code`. With `times` at 1, the request
 * after the refused one goes through.
 */
const refuse = (path: string, times = 1) => {
  const response = { path, times, status: 200, code: '10001', msg: '', data: null, html: null };
  exchange.exchange().conditions.forcedResponses.push(response);
};

interface PreviousRun {
  readonly vault?: Parameters<typeof startApp>[1];
  readonly cachedFavourites?: string;
}

/**
 * The cached favourites are written before `startFavourites` runs, because a list reads its cache
 * when it is created at sign-in.
 */
async function openApp({ vault, cachedFavourites }: PreviousRun = {}) {
  const app = await startApp(exchange, vault);
  if (cachedFavourites) app.writeStored('spot_optional_color_cache', cachedFavourites);
  const [favourites, { favouriteStores }, { colourFilter }, { reloadSymbols }] = await Promise.all([
    import('.'),
    import('./favouriteStores'),
    import('./colourFilter'),
    import('@/data/markets'),
  ]);
  await reloadSymbols('spot');
  favourites.startFavourites();
  const displayed = (market: 'spot' | 'future') =>
    favouriteStores[market].getState().favourites.map(({ symbol, group }) => `${symbol} ${group}`);
  const status = () => favouriteStores.spot.getState().status;
  const filter = () => colourFilter.getState().spot;
  return {
    ...app,
    ...favourites,
    messages: app.displayedTexts,
    displayed,
    status,
    filter,
  };
}

/**
 * Waits for the spot list only. The contracts may still be loading, so a test that needs them
 * displayed has to poll for them.
 */
async function openSignedIn(uid = DEMO_UID) {
  const app = await openApp();
  await app.signIn(uid);
  await expect.poll(app.status).toBe('ready');
  return app;
}

describe('tapping a star', () => {
  test('adds a favourite immediately, saves it with its colour, and removes it again', async () => {
    const app = await openSignedIn();
    const added = app.toggleFavourite('spot', 'BTCUSDT');
    // Checked before awaiting: once the list exists, nothing between the tap and `list.change`
    // waits, so the star must already be there.
    expect(app.displayed('spot')).toEqual(['BTCUSDT 1']);
    expect(await added).toBe(true);
    await app.chooseFavouriteGroup('spot', 'BTCUSDT', 3);
    // BTCUSDT is already a favourite, so `addFavourites` filters it out and it keeps colour 3.
    // Only ETHUSDC is sent, and gets colour 1.
    await app.addFavourites('spot', ['ETHUSDC', 'BTCUSDT']);
    expect([...savedFavourites('spot')]).toEqual([
      ['BTCUSDT', 3],
      ['ETHUSDC', 1],
    ]);

    await app.toggleFavourite('spot', 'BTCUSDT');
    expect([...savedFavourites('spot').keys()]).toEqual(['ETHUSDC']);
    // Two messages for four actions: changing a colour shows none, and neither does
    // `addFavourites`, which bypasses `handleStarTap`.
    expect(app.messages).toEqual(['已添加自选', '已取消自选']);
  });

  test("opens the sign-in page if the user isn't signed in", async () => {
    const app = await openApp();
    expect(await app.toggleFavourite('spot', 'BTCUSDT')).toBe(false);
    expect(app.currentLocation()).toBe('/login');
    expect(app.displayed('spot')).toEqual([]);
  });

  test('requires a futures account for the first favourite contract', async () => {
    futuresAccountOf(exchange.exchange(), accountOf()).isOpened = false;
    const app = await openSignedIn();
    expect(await app.toggleFavourite('future', 'BTCUSDT')).toBe(false);
    expect(app.messages).toEqual(['请先开通合约交易']);
    // The check for a futures account comes before `list.change`, so nothing may have reached the
    // exchange.
    expect(savedFavourites('futures').size).toBe(0);
  });

  test('removes a new favourite again if the exchange refuses it, and keeps the next one', async () => {
    const app = await openSignedIn();
    refuse('/spot/api/optional/update_symbolV2');
    // Both taps are made before either is answered. Undoing the refused one must take away just
    // BTCUSDT, not restore the list from before both taps.
    const taps = [app.toggleFavourite('spot', 'BTCUSDT'), app.toggleFavourite('spot', 'ETHUSDT')];
    expect(app.displayed('spot')).toEqual(['BTCUSDT 1', 'ETHUSDT 1']);
    expect(await Promise.all(taps)).toEqual([false, true]);
    expect(app.displayed('spot')).toEqual(['ETHUSDT 1']);
    // The refused tap shows no message, since the star disappearing is enough for a single symbol.
    expect(app.messages).toEqual(['已添加自选']);
  });
});

test('resets the colour filter when no favourite has its colour any more', async () => {
  savedFavourites('spot').set('BTCUSDT', 1).set('ETHUSDT', 3);
  const app = await openSignedIn();
  app.setColourFilter('spot', 3);
  await app.toggleFavourite('spot', 'ETHUSDT');
  // Colour 3 is in use again here. The filter stays at 0 because removing ETHUSDT left only colour
  // 1 and reset it.
  await app.chooseFavouriteGroup('spot', 'ETHUSDT', 3);
  expect(app.filter()).toBe(0);
});

describe('with two devices', () => {
  beforeEach(() => {
    // Some tests below tap a contract while none is displayed, which `checkChangeAllowed` refuses
    // without a futures account.
    profileOf(exchange.exchange(), accountOf()).openContract = 1;
  });

  test('keeps favourites from the other device, although contracts are saved as a whole list', async () => {
    const app = await openSignedIn();
    // This app never added SOLUSDT itself, so a save built only from its own favourites could drop
    // it.
    savedFavourites('futures').set('SOLUSDT', 2);
    expect(await app.toggleFavourite('future', 'BTCUSDT')).toBe(true);
    expect([...savedFavourites('futures')]).toEqual([
      ['SOLUSDT', 2],
      ['BTCUSDT', 1],
    ]);
    expect(app.displayed('future')).toEqual(['SOLUSDT 2', 'BTCUSDT 1']);
  });

  test('keeps the colour that was chosen on the other device', async () => {
    const app = await openSignedIn();
    savedFavourites('spot').set('BTCUSDT', 4);
    // Not awaited, so the tap comes while BTCUSDT isn't displayed yet. It is therefore sent as an
    // addition with group null, which must leave the stored colour 4 alone instead of making it 1.
    void app.reloadFavourites('spot');
    expect(await app.toggleFavourite('spot', 'BTCUSDT')).toBe(true);
    expect(app.displayed('spot')).toEqual(['BTCUSDT 4']);
    expect([...savedFavourites('spot')]).toEqual([['BTCUSDT', 4]]);
  });

  test.each([
    ['spot', 'spot'],
    ['future', 'futures'],
  ] as const)(
    'keeps what another device has added and removed when the %s favourites are reordered',
    async (market, savedMarket) => {
      for (const symbol of ['BTCUSDT', 'ETHUSDT', 'XRPUSDT', 'SOLUSDT'])
        savedFavourites(savedMarket).set(symbol, 2);
      const app = await openSignedIn();
      await expect.poll(() => app.displayed(market)).toHaveLength(4);
      savedFavourites(savedMarket).delete('XRPUSDT');
      savedFavourites(savedMarket).set('DOGEUSDT', 1);
      // The app still shows BTCUSDT, ETHUSDT, XRPUSDT and SOLUSDT, and passes them as `from`.
      // ETHUSDT is in `from` but not in the new order, so it is removed. DOGEUSDT is in neither,
      // so it must be another device's addition and stays, at the end. XRPUSDT is in the new order
      // but no longer stored, so it doesn't come back.
      await app.arrangeFavourites(market, ['XRPUSDT', 'SOLUSDT', 'BTCUSDT']);
      expect([...savedFavourites(savedMarket)]).toEqual([
        ['SOLUSDT', 2],
        ['BTCUSDT', 2],
        ['DOGEUSDT', 1],
      ]);
      expect(app.displayed(market)).toEqual(['SOLUSDT 2', 'BTCUSDT 2', 'DOGEUSDT 1']);
    },
  );

  test("keeps a favourite contract that this device doesn't know yet, and shows it once the contract is loaded", async () => {
    const app = await openSignedIn();
    const { markets } = exchange.exchange();
    const { reloadSymbols } = await import('@/data/markets');
    // Loads the contracts before the new one is listed, so that this device doesn't know USDCUSDT
    // when BTCUSDT is saved.
    await reloadSymbols('future');
    const [coin] = markets.coins().filter(({ name }) => name === 'USDC');
    if (!coin) throw new Error('The coin USDC is missing');
    markets.listContract(coin);
    savedFavourites('futures').set('USDCUSDT', 4);
    await app.toggleFavourite('future', 'BTCUSDT');
    expect(app.displayed('future')).toEqual(['BTCUSDT 1']);
    expect([...savedFavourites('futures')]).toEqual([
      ['BTCUSDT', 1],
      ['USDCUSDT', 4],
    ]);
    // No call reloads the favourites here: the new symbol in the table makes `startFavourites` do
    // it.
    await reloadSymbols('future');
    await expect.poll(() => app.displayed('future')).toEqual(['BTCUSDT 1', 'USDCUSDT 4']);
  });
});

describe('after another user has signed in', () => {
  test('neither shows nor stores favourites of the previous user, even from a request in flight', async () => {
    savedFavourites('spot', SECOND_UID).set('ETHUSDT', 5);
    const app = await openSignedIn();
    // Keeps the save of BTCUSDT unanswered until the second user signs in.
    exchange.exchange().conditions.latency = 100;
    const late = app.toggleFavourite('spot', 'BTCUSDT');
    // The second user has a favourite in colour 5, so their loaded list gives no reason to reset
    // this filter. The cleanup at the end of the first session has to do it.
    app.setColourFilter('spot', 5);
    await app.signIn(SECOND_UID);
    expect(await late).toBe(false);
    await expect.poll(() => app.displayed('spot')).toEqual(['ETHUSDT 5']);
    expect(app.readStored('spot_optional_color_cache', 'user')).toBe('{"ETHUSDT":5}');
    expect(app.filter()).toBe(0);
  });
});

test('shows the cached favourites after a restart without a network', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  savedFavourites('spot').set('ETHUSDT', 5);
  const { vault, readStored } = await openSignedIn();
  const cachedFavourites = readStored('spot_optional_color_cache', 'user') ?? '';
  exchange.exchange().conditions.online = false;
  // The exchange is offline, so ETHUSDT can only come from the cache that the first run left
  // behind.
  const app = await openApp({ vault, cachedFavourites });
  expect(await app.toggleFavourite('spot', 'BTCUSDT')).toBe(false);
  expect(app.displayed('spot')).toEqual(['ETHUSDT 5']);
});

test('reloads a failed list as soon as the exchange can be reached again', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  savedFavourites('spot').set('ETHUSDT', 5);
  const app = await openApp();
  refuse('/spot/api/optional/list_symbolV2');
  await app.signIn();
  await expect.poll(app.status).toBe('failed');
  // Listeners are told only about changes, so the manager has to go offline first for the return
  // to trigger a reload.
  onlineManager.setOnline(false);
  onlineManager.setOnline(true);
  await expect.poll(() => app.displayed('spot')).toEqual(['ETHUSDT 5']);
});

test('retries a failed list automatically', async () => {
  savedFavourites('spot').set('ETHUSDT', 5);
  const app = await openApp();
  refuse('/spot/api/optional/list_symbolV2');
  await app.signIn();
  await expect.poll(app.status).toBe('failed');
  // Nothing here reloads the list or changes the connection, so the timer in `retryFailedLists`
  // has to do it.
  await expect.poll(() => app.displayed('spot')).toEqual(['ETHUSDT 5']);
});

test('removes the right favourite if a coin is displayed under the name of another coin', async () => {
  const app = await openSignedIn();
  await app.addFavourites('spot', ['LUNA2USDT', 'LUNAUSDT']);
  await app.toggleFavourite('spot', 'LUNA2USDT');
  // Favourites are told apart by the exchange's symbol, whatever name is displayed for the coin.
  expect([...savedFavourites('spot').keys()]).toEqual(['LUNAUSDT']);
});

test('saves a favourite that is added before the lists are set up', async () => {
  // Uses `startApp` directly, because `openApp` would already call `startFavourites`.
  const app = await startApp(exchange);
  const { startFavourites, toggleFavourite } = await import('.');
  await app.signIn(DEMO_UID);
  // There is no list yet, so the tap waits in `awaitFavouriteList` until `startFavourites` has
  // created the lists and resolved `started`.
  const added = toggleFavourite('spot', 'BTCUSDT');
  startFavourites();
  expect(await added).toBe(true);
  expect([...savedFavourites('spot').keys()]).toEqual(['BTCUSDT']);
});
