import { afterEach, beforeEach, describe, expect, onTestFinished, test, vi } from 'vitest';
import { list, text } from '@/lib/read';
import { connectTo } from '@/net/http/testing/connectTo';
import { networkStatus } from '@/net/networkMonitor';
import { secureStore } from '@/platform/secureStorage';
import { completeSignIn, currentSession } from '@/session';
import { endSession } from '@/session/session';
import { signInTo } from '@/session/testing/signInTo';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { LATE_AFTER_MS } from '@/ui-kit/LoadingOverlay/pageBlocks';
import { openOverlayCount } from '@/ui-kit/overlays/openOverlayCount';
import { preloadOverlays } from '@/ui-kit/overlays/preloadOverlays';
import { showToast, toastStore } from '@/ui-kit/Toast/showToast';
import { spotOrdersOf } from '../../../sandbox/features/spot/SpotOrders';
import { startTestExchange, type TestExchange } from '../../../sandbox/testing';
import {
  type Action,
  canSendOrNotify,
  defineLookUp,
  isCreatedWithin,
  type LookUp,
  sendOnce,
  startOutcomeRecovery,
} from '.';
import type { LookUpResult } from './defineLookUp';

vi.mock('@/ui-kit/ConfirmDialog/confirm', () => ({ confirm: vi.fn(async () => false) }));
vi.mock('@/ui-kit/overlays/preloadOverlays', () => ({ preloadOverlays: vi.fn(async () => {}) }));
const confirmMock = vi.mocked(confirm);

const PATH = '/spot/api/order/create';
const ORDER = { side: 'BUY', price: '60000', volume: '0.01', symbol: 'BTCUSDT', type: '1' };

let server: TestExchange;
/** Unique for each test, so that taps of the previous test don't count. */
let key = '';

beforeEach(async ({ task }) => {
  for (const method of ['debug', 'warn', 'error'] as const) {
    vi.spyOn(console, method).mockImplementation(() => {});
  }
  key = task.id;
  confirmMock.mockClear();
  server = await startTestExchange({ now: () => Date.now() });
  await connectTo(server);
  await signInTo(server);
});
afterEach(async () => {
  vi.useRealTimers();
  await server.close();
});

/** Attempt as stored by a tab that was closed before it got a response. */
const createStoredAttempt = (fields: object = {}) => ({
  id: 'old',
  uid: '10000001',
  key,
  kind: 'testOrder',
  wanted: { volume: '0.01' },
  mayRepeat: false,
  endsSession: false,
  at: Date.now() - 70_000,
  hasLeft: true,
  isOpen: true,
  outcome: null,
  ...fields,
});
const storeAttempt = (attempt: { readonly id: string }) =>
  secureStore().set(`onItsWay:${attempt.id}`, JSON.stringify(attempt));

const storedOutcome = (kind: string, at = Date.now()) => ({ kind, words: null, found: [], at });

/** Returns the attempts that are stored on the device. */
const storedAttempts = () =>
  secureStore()
    .keys()
    .filter((name) => name.startsWith('onItsWay:'))
    .map((name) => JSON.parse(secureStore().get(name) ?? ''));

const beginScenario = (name: string, options = {}) =>
  fetch(`${server.url}/sandbox/scenario`, {
    method: 'POST',
    headers: { 'content-type': 'application/json' },
    body: JSON.stringify({ name, ...options }),
  });

const ordersAtExchange = () => spotOrdersOf(server.exchange()).ordersOf('10000001');

/** Reads the orders from the test exchange directly, not through its order lists. */
const orderLookUp = defineLookUp('testOrder', {
  title: ({ volume }: { readonly volume: string }) => `Order ${volume}`,
  find: async ({ volume }, time) =>
    ordersAtExchange()
      .filter((record) => isCreatedWithin(time, record.time) && String(record.volume) === volume)
      .map(({ id }) => id),
});

/** Creates a look-up whose result the test decides. */
const lookUpWith = (find: () => Promise<LookUpResult>, searchTimeout = 60_000): LookUp => ({
  ...defineLookUp('test', { title: () => 'Test', find })(null),
  searchTimeout,
});

const order = (fields: Partial<Action<string[]>> = {}): Action<string[]> => ({
  key,
  path: PATH,
  body: ORDER,
  read: list(text),
  lookUp: orderLookUp({ volume: '0.01' }),
  ...fields,
});

/**
 * Makes requests fail as on a phone that has found no connection for `waitedMs`. They fail only
 * when `untilFailure()` has resolved.
 */
function simulateNoConnection(waitedMs = 0, untilFailure: () => Promise<unknown> = async () => {}) {
  const { fetch } = globalThis;
  const noConnection = Object.assign(new TypeError('no connection'), { wasNeverSent: true });
  vi.useFakeTimers({ toFake: ['performance'] });
  const fetchSpy = vi.spyOn(globalThis, 'fetch').mockImplementation(async (url, options) => {
    if (!`${url}`.includes(PATH)) return fetch(url, options);
    await untilFailure();
    vi.advanceTimersByTime(waitedMs);
    throw noConnection;
  });
  onTestFinished(() => fetchSpy.mockRestore());
}

/** Runs timers without waiting, while requests to the exchange take their real time. */
function skipWaiting() {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] });
  const pump = setInterval(() => void vi.advanceTimersByTimeAsync(100), 2);
  onTestFinished(() => clearInterval(pump));
}

describe('several taps', () => {
  test('sends one request, with the values of the last tap', async () => {
    const tap = (volume: string) => sendOnce(order({ body: { ...ORDER, volume }, pause: 300 }));
    const taps = [tap('0.01'), tap('0.02'), tap('0.03')];
    expect(storedAttempts()).toMatchObject([{ hasLeft: false }]);
    const outcomes = await Promise.all(taps);
    expect(outcomes).toMatchObject([null, null, { kind: 'placed', data: [expect.any(String)] }]);
    expect(ordersAtExchange().map(({ volume }) => String(volume))).toEqual(['0.03']);
  });

  test('ignores the second half of a double tap, even if the response has already arrived', async () => {
    const first = sendOnce(order());
    expect(await sendOnce(order())).toBeNull();
    expect(await first).toMatchObject({ kind: 'placed' });
    expect(await sendOnce(order())).toBeNull();
    expect(ordersAtExchange()).toHaveLength(1);
  });

  test('returns `busy` for a later tap while the request is in flight', async () => {
    await beginScenario('slow network', { milliseconds: 900 });
    const first = sendOnce(order());
    await new Promise((resolve) => setTimeout(resolve, 600));
    expect(await sendOnce(order())).toEqual({ kind: 'busy' });
    expect(await first).toMatchObject({ kind: 'placed' });
    expect(ordersAtExchange()).toHaveLength(1);
  });

  test('gives each action its own ID, even within the same millisecond', async () => {
    const outcomes = await Promise.all([
      sendOnce(order({ key: `${key} 1` })),
      sendOnce(order({ key: `${key} 2` })),
    ]);
    expect(outcomes).toMatchObject([{ kind: 'placed' }, { kind: 'placed' }]);
    expect(ordersAtExchange()).toHaveLength(2);
  });
});

describe('time limits', () => {
  const sleep = (milliseconds: number) => vi.setSystemTime(Date.now() + milliseconds);

  test.each([
    ['in time', 1900, 'placed'],
    ['too late', 2000, 'dropped'],
    ['after a night', 8 * 60 * 60 * 1000, 'dropped'],
  ])('checks the time since the tap when the device wakes up %s', async (_, elapsedMs, kind) => {
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] });
    const outcome = sendOnce(order({ pause: 1000 }));
    // `hasSlowCheck` allows more time only for `checkBeforeSending`, not for the pause.
    const withSlowCheck = sendOnce(order({ key: `${key} 2`, pause: 1000, hasSlowCheck: true }));
    sleep(elapsedMs);
    vi.advanceTimersByTime(1000);
    expect([await outcome, await withSlowCheck]).toMatchObject([{ kind }, { kind }]);
    expect(ordersAtExchange()).toHaveLength(kind === 'placed' ? 2 : 0);
  });

  test('sends nothing if another tab sends the same action while `checkBeforeSending` runs', async () => {
    const checkBeforeSending = () =>
      storeAttempt(createStoredAttempt({ at: Date.now(), isOpen: false }));
    expect(await sendOnce(order({ checkBeforeSending }))).toEqual({ kind: 'busy' });
    expect(ordersAtExchange()).toEqual([]);
  });

  test('drops the action if `checkBeforeSending` takes too long', async () => {
    vi.useFakeTimers({ toFake: ['Date'] });
    const checkBeforeSending = async () => {
      sleep(2500);
      return true;
    };
    expect(await sendOnce(order({ checkBeforeSending }))).toEqual({ kind: 'dropped' });
    expect(ordersAtExchange()).toHaveLength(0);
    // `hasSlowCheck` allows more time.
    const withSlowCheck = order({ key: `${key} 2`, checkBeforeSending, hasSlowCheck: true });
    expect(await sendOnce(withSlowCheck)).toMatchObject({ kind: 'placed' });
  });
});

describe('missing response', () => {
  test("finds the record, and doesn't take it for the record of the next action", async () => {
    skipWaiting();
    const onSearch = vi.fn();
    const send = (number: number) => sendOnce(order({ key: `${key} ${number}`, onSearch }));
    expect(await send(1)).toMatchObject({ kind: 'placed' });
    await beginScenario('lost answers', { path: PATH });
    expect(await send(2)).toMatchObject({ kind: 'placed', data: null });
    expect(onSearch).toHaveBeenCalledOnce();
    expect(ordersAtExchange()).toHaveLength(2);

    await beginScenario('default', { responses: [{ path: PATH, status: 502 }] });
    expect(await send(3)).toEqual({ kind: 'unknown' });
    expect(ordersAtExchange()).toHaveLength(2);
  });

  test('ignores matching records from before the tap, even if another browser has created them', async () => {
    skipWaiting();
    expect(await sendOnce(order())).toMatchObject({ kind: 'placed' });
    // An order from another browser.
    await server.requestData(PATH.slice(1), ORDER);
    await new Promise((resolve) => setTimeout(resolve, 8000));
    await beginScenario('default', { responses: [{ path: PATH, status: 502 }] });
    expect(await sendOnce(order({ isTap: false }))).toEqual({ kind: 'unknown' });
    expect(ordersAtExchange()).toHaveLength(2);
  });

  test('finds the record even if an identical action a minute earlier never arrived', async () => {
    const outcome = storedOutcome('unknown');
    await storeAttempt(createStoredAttempt({ isOpen: false, outcome }));
    await beginScenario('lost answers', { path: PATH });
    skipWaiting();
    expect(await sendOnce(order())).toMatchObject({ kind: 'placed' });
  });

  test('places only one order if the gateway times out and the exchange receives the request much later', async () => {
    skipWaiting();
    await beginScenario('slow gateway', { path: PATH, seconds: 40 });
    expect(await sendOnce(order())).toEqual({
      kind: 'placed',
      data: null,
      found: [expect.any(String)],
    });
    expect(ordersAtExchange()).toHaveLength(1);
  });

  test('blocks actions that await this one, and no others', async () => {
    const keyOf = (name: string) => `${key} ${name}`;
    await beginScenario('default', { responses: [{ path: PATH, status: 502 }] });
    const searched = new Promise<void>((onSearch) => {
      void sendOnce(
        order({ key: keyOf('margin'), lookUp: lookUpWith(async () => false), onSearch }),
      );
    });
    await searched;
    await beginScenario('default');
    const awaits = [keyOf('margin')];
    expect(await sendOnce(order({ key: keyOf('addition'), awaits }))).toEqual({ kind: 'busy' });
    expect(await sendOnce(order({ key: keyOf('stopLoss') }))).toMatchObject({ kind: 'placed' });
    expect(ordersAtExchange()).toHaveLength(1);
  });

  test('succeeds as soon as the records show the change', async () => {
    skipWaiting();
    await beginScenario('lost answers', { path: PATH });
    const find = vi.fn(async () => find.mock.calls.length === 3);
    expect(await sendOnce(order({ lookUp: lookUpWith(find) }))).toEqual({
      kind: 'placed',
      data: null,
    });
  });

  test('gives the phone time to reconnect if it was asleep meanwhile', async () => {
    skipWaiting();
    await beginScenario('lost answers', { path: PATH });
    const find = vi.fn(async () => {
      const searches = find.mock.calls.length;
      if (searches === 1) setTimeout(() => vi.setSystemTime(Date.now() + 600_000), 1000);
      if (searches < 4) throw new Error('no network');
      return true;
    });
    expect(await sendOnce(order({ lookUp: lookUpWith(find) }))).toMatchObject({ kind: 'placed' });
  });

  test("retries only every few seconds while the records can't be loaded", async () => {
    skipWaiting();
    await beginScenario('lost answers', { path: PATH });
    const find = vi.fn(() => Promise.reject(new Error('no network')));
    expect(await sendOnce(order({ lookUp: lookUpWith(find, 0) }))).toEqual({ kind: 'unknown' });
    expect(find.mock.calls.length).toBeLessThan(6);
  });

  test("doesn't search for longer if the clock is set back meanwhile", async () => {
    skipWaiting();
    await beginScenario('lost answers', { path: PATH });
    const find = vi.fn(async () => {
      if (find.mock.calls.length === 1) vi.setSystemTime(Date.now() - 3_600_000);
      return false;
    });
    expect(await sendOnce(order({ lookUp: lookUpWith(find, 500) }))).toMatchObject({
      kind: 'unknown',
    });
  });

  describe.each([
    { status: 500, code: '10007' },
    { status: 200, code: '500' },
  ])('outcome after a server error with a reason (status $status, code $code)', (response) => {
    test.each([
      ['is "placed" if the exchange has recorded the action', async () => true, { kind: 'placed' }],
      [
        'is "refused" if the exchange has not recorded the action',
        async () => false,
        { kind: 'refused', message: 'Busy' },
      ],
      [
        'is "unknown" if the records can\'t be loaded',
        () => Promise.reject(new Error()),
        { kind: 'unknown' },
      ],
    ])('%s', async (_, find, expected) => {
      skipWaiting();
      await beginScenario('default', { responses: [{ path: PATH, msg: 'Busy', ...response }] });
      expect(await sendOnce(order({ lookUp: lookUpWith(find) }))).toMatchObject(expected);
    });
  });

  test('checks the records only briefly if the refusal has the code of a server error', async () => {
    skipWaiting();
    await beginScenario('default', { responses: [{ path: PATH, code: '500', msg: 'No' }] });
    const searches: number[] = [];
    const lookUp = lookUpWith(async () => {
      searches.push(Date.now());
      return false;
    });
    expect(await sendOnce(order({ lookUp }))).toMatchObject({
      kind: 'refused',
      message: 'No',
    });
    const [first = 0, second = 0, another] = searches;
    expect(second - first).toBeLessThan(LATE_AFTER_MS);
    expect(another).toBeUndefined();
  });

  test('reports nothing if the user has signed out', async () => {
    await beginScenario('lost answers', { path: PATH });
    const outcome = sendOnce(
      order({ onSearch: endSession, lookUp: lookUpWith(async () => false) }),
    );
    expect(await outcome).toBeNull();
  });
});

describe('without checking the records', () => {
  const neverSearched = lookUpWith(() => Promise.reject(new Error('nothing to look for')));

  test.each([
    ['a refusal', { body: { ...ORDER, volume: '900' } }, {}, '余额不足'],
    ['maintenance', {}, { name: 'maintenance' }, '交易所维护中，请稍后再试'],
  ])('reports %s', async (_, fields, { name = 'default' }: { name?: string }, message) => {
    await beginScenario(name);
    const outcome = await sendOnce(order({ ...fields, lookUp: neverSearched }));
    expect(outcome).toMatchObject({ kind: 'refused', message });
  });

  test('reports that there is no network', async () => {
    await server.close();
    networkStatus.setState('none');
    onTestFinished(() => networkStatus.setState(null));
    expect(await sendOnce(order({ lookUp: neverSearched }))).toMatchObject({ kind: 'refused' });
  });

  test('allows another try immediately if a phone finds no connection', async () => {
    simulateNoConnection();
    expect(await sendOnce(order({ lookUp: neverSearched }))).toMatchObject({ kind: 'refused' });
  });

  test('drops the action if a phone finds no connection for too long', async () => {
    simulateNoConnection(14_000);
    let markSeen = () => {};
    const showOutcome = () => new Promise<void>((resolve) => (markSeen = resolve));
    expect(await sendOnce(order({ lookUp: neverSearched, showOutcome }))).toEqual({
      kind: 'dropped',
    });
    // After a restart, the action would be shown as not sent.
    expect(storedAttempts()).toMatchObject([{ isOpen: true, hasLeft: false }]);
    markSeen();
    await vi.waitFor(() => expect(storedAttempts()).toEqual([]));
  });
});

describe('an action that may be repeated', () => {
  const repeatable = (lookUp: LookUp) => order({ isTap: false, mayRepeat: true, lookUp });

  test('can be sent again while the records are being checked, and the last request reports for both', async () => {
    await beginScenario('default', { responses: [{ path: PATH, status: 502 }] });
    const onSearch = vi.fn();
    const isRecorded = vi.fn(async () => ordersAtExchange().length > 0);
    const first = sendOnce({ ...repeatable(lookUpWith(isRecorded)), onSearch });
    await vi.waitFor(() => expect(isRecorded).toHaveBeenCalled());
    await beginScenario('default');
    expect(await sendOnce(repeatable(lookUpWith(isRecorded)))).toMatchObject({ kind: 'placed' });
    expect(await first).toBeNull();
  });

  test('checks the records if the second request was never sent, as the first may have succeeded', async () => {
    await beginScenario('default', { responses: [{ path: PATH, status: 502 }] });
    let isDone = false;
    const lookUp = lookUpWith(async () => isDone);
    let first: Promise<unknown> | undefined;
    await new Promise<void>((onSearch) => {
      first = sendOnce({ ...repeatable(lookUp), onSearch });
    });
    simulateNoConnection(14_000);
    const second = sendOnce({ ...repeatable(lookUp), onSearch: () => (isDone = true) });
    expect([await first, await second]).toMatchObject([null, { kind: 'placed' }]);
  });

  test('checks the records even if the search for the first request ended before the second one failed', async () => {
    await beginScenario('default', { responses: [{ path: PATH, status: 502 }] });
    let endSearch = (_: boolean) => {};
    const isRecorded = new Promise<boolean>((resolve) => (endSearch = resolve));
    let first: Promise<unknown> | undefined;
    await new Promise<void>((onSearch) => {
      first = sendOnce({ ...repeatable(lookUpWith(() => isRecorded, 0)), onSearch });
    });
    simulateNoConnection(14_000, () => {
      endSearch(false);
      return first ?? Promise.reject();
    });
    const second = sendOnce(repeatable(lookUpWith(async () => true)));
    expect(await second).toMatchObject({ kind: 'placed' });
  });

  test('waits for a late response if `needsResponse` is set', async () => {
    await beginScenario('slow network', { milliseconds: 3500 });
    const onLate = vi.fn();
    const lookUp = lookUpWith(async () => true);
    const outcome = await sendOnce({ ...repeatable(lookUp), onLate, needsResponse: true });
    expect(outcome).toMatchObject({ kind: 'placed', data: [expect.any(String)] });
    expect(onLate).toHaveBeenCalledExactlyOnceWith(false);
  });

  test('can be sent again while the first response is late', async () => {
    await beginScenario('slow network', { milliseconds: 4500 });
    const onLate = vi.fn();
    const lookUp = lookUpWith(async () => ordersAtExchange().length > 0);
    const first = sendOnce({ ...repeatable(lookUp), onLate });
    await vi.waitFor(() => expect(onLate).toHaveBeenCalled(), 5000);
    await beginScenario('default');
    expect(await sendOnce(repeatable(lookUp))).toMatchObject({ kind: 'placed' });
    expect(await first).toBeNull();
  });

  test.each([
    ['is refused', { code: '9', msg: 'It is done already' }],
    ['gets no response', { status: 502 }],
  ])(
    'succeeds if the first request has succeeded, even if the second one %s',
    async (_, response) => {
      await beginScenario('slow network', { milliseconds: 4500 });
      const onLate = vi.fn();
      const findsNothing = lookUpWith(async () => false, 0);
      const first = sendOnce({ ...repeatable(findsNothing), onLate });
      await vi.waitFor(() => expect(onLate).toHaveBeenCalled(), 5000);
      await beginScenario('slow network', {
        milliseconds: 2500,
        responses: [{ path: PATH, ...response }],
      });
      const second = sendOnce(repeatable(findsNothing));
      expect(await first).toBeNull();
      expect(await second).toMatchObject({ kind: 'placed', data: [expect.any(String)] });
    },
  );

  test('succeeds if the exchange refuses it because the first request has already done the same', async () => {
    const refused = { body: { ...ORDER, volume: '900' } };
    const findsAction = lookUpWith(async () => true);
    expect(await sendOnce({ ...repeatable(findsAction), ...refused })).toMatchObject({
      kind: 'placed',
    });
    const findsNothing = lookUpWith(async () => false);
    expect(await sendOnce({ ...repeatable(findsNothing), ...refused })).toMatchObject({
      kind: 'refused',
    });
  });

  test('calls `onLate(false)` while a refusal is being checked, so that the sheet for codes stays open', async () => {
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
    const onLate = vi.fn();
    const slowLookUp = lookUpWith(async () => {
      vi.advanceTimersByTime(LATE_AFTER_MS);
      return true;
    });
    await sendOnce({ ...repeatable(slowLookUp), body: { ...ORDER, volume: '900' }, onLate });
    expect(onLate).toHaveBeenCalledExactlyOnceWith(false);
  });

  test('reports a refusal even if earlier requests have succeeded, and their outcome was still unseen', async () => {
    const findsNothing = lookUpWith(async () => false);
    const showOutcome = () => new Promise(() => {});
    expect(await sendOnce({ ...repeatable(findsNothing), showOutcome })).toMatchObject({
      kind: 'placed',
    });
    startOutcomeRecovery();
    await new Promise((resolve) => setTimeout(resolve, 100));
    expect(await sendOnce(repeatable(findsNothing))).toMatchObject({ kind: 'placed' });
    const refused = { body: { ...ORDER, volume: '900' } };
    expect(await sendOnce({ ...repeatable(findsNothing), ...refused })).toMatchObject({
      kind: 'refused',
    });
  });

  test('reports a refusal even if another tab has shown the outcome of an earlier request after a sign-out', async () => {
    await beginScenario('default', { responses: [{ path: PATH, status: 502 }] });
    const findsNothing = lookUpWith(async () => false);
    const first = sendOnce({ ...repeatable(findsNothing), onSearch: endSession });
    expect(await first).toBeNull();
    for (const { id } of storedAttempts()) await secureStore().remove(`onItsWay:${id}`);
    await completeSignIn(server.signIn());
    expect(await sendOnce(repeatable(findsNothing))).toMatchObject({ kind: 'placed' });
    const refused = { body: { ...ORDER, volume: '900' } };
    expect(await sendOnce({ ...repeatable(findsNothing), ...refused })).toMatchObject({
      kind: 'refused',
    });
  });
});

describe('after a restart or a sign-out', () => {
  const title = (volume: string) => expect.objectContaining({ title: `Order ${volume}` });
  const droppedTexts = () =>
    expect.objectContaining({
      title: l10nTranslate('sending_dropped'),
      message: `Order 0.01\n${l10nTranslate('sending_droppedTips')}`,
    });

  test('stores the action without its body before it is sent, and keeps it open until the user has seen the outcome', async () => {
    let markSeen = () => {};
    const showOutcome = () =>
      new Promise<void>((resolve) => {
        markSeen = resolve;
      });
    let endStoring = () => {};
    const untilStored = new Promise<boolean>((resolve) => {
      endStoring = () => resolve(true);
    });
    const set = secureStore().set.bind(secureStore());
    vi.spyOn(secureStore(), 'set').mockImplementationOnce(async (...entry) => {
      await untilStored;
      return set(...entry);
    });
    const deviationText = () => 'Half of it';
    const outcome = sendOnce(
      order({ body: { ...ORDER, googleCode: '123456' }, showOutcome, deviationText }),
    );
    await new Promise((resolve) => setTimeout(resolve, 200));
    expect(ordersAtExchange()).toHaveLength(0);
    endStoring();
    await outcome;
    const storedResult = { kind: 'placed', words: 'Half of it' };
    expect(storedAttempts()).toMatchObject([{ isOpen: true, outcome: storedResult }]);
    expect(JSON.stringify(storedAttempts())).not.toContain('123456');
    markSeen();
    await vi.waitFor(() => expect(storedAttempts()).toMatchObject([{ isOpen: false }]));
  });

  test("sends the request even if the device's storage hangs", async () => {
    vi.spyOn(secureStore(), 'set').mockReturnValueOnce(new Promise(() => {}));
    expect(await sendOnce(order())).toMatchObject({ kind: 'placed' });
  });

  test.each([
    ['the exchange has recorded it', { at: Date.now() }, 'sending_done'],
    ['the exchange has not recorded it', { wanted: { volume: '0.02' } }, 'sending_unknownSetting'],
    ['the exchange has recorded only a later one like it', {}, 'sending_unknownSetting'],
    [
      'its outcome was unknown, but the exchange has recorded it by now',
      { at: Date.now(), outcome: storedOutcome('unknown') },
      'sending_done',
    ],
    [
      'its response had arrived, but the user has not seen the outcome',
      { outcome: storedOutcome('placed') },
      'sending_done',
    ],
  ])(
    'shows the outcome of an action if the user repeats it after a restart and %s',
    async (_, fields, expectedText) => {
      await server.requestData(PATH.slice(1), ORDER);
      const attempt = createStoredAttempt(fields);
      await storeAttempt(attempt);
      expect(await sendOnce(order())).toEqual({ kind: 'busy' });
      await vi.waitFor(() => expect(confirmMock).toHaveBeenCalled());
      expect(confirmMock).toHaveBeenCalledWith(
        expect.objectContaining({
          title: `Order ${attempt.wanted.volume}`,
          message: l10nTranslate(expectedText),
        }),
      );
      expect(ordersAtExchange()).toHaveLength(1);
      expect(await sendOnce(order({ isTap: false }))).toMatchObject({ kind: 'placed' });
    },
  );

  test('shows the last outcome above open dialogs if the user taps again', async () => {
    openOverlayCount.setState(1, true);
    onTestFinished(() => openOverlayCount.setState(0, true));
    await storeAttempt(createStoredAttempt({ outcome: storedOutcome('placed') }));
    startOutcomeRecovery();
    await new Promise((resolve) => setTimeout(resolve, 100));
    expect(confirmMock).not.toHaveBeenCalled();
    expect(await sendOnce(order())).toEqual({ kind: 'busy' });
    await vi.waitFor(() =>
      expect(confirmMock).toHaveBeenCalledWith(expect.objectContaining({ aboveAllPages: true })),
    );
    openOverlayCount.setState(0, true);
    expect(await sendOnce(order({ isTap: false }))).toMatchObject({ kind: 'placed' });
    expect(confirmMock).toHaveBeenCalledOnce();
  });

  test('keeps the message that nothing new was sent if the user taps again after a restart', async () => {
    await server.requestData(PATH.slice(1), ORDER);
    await storeAttempt(createStoredAttempt({ at: Date.now() }));
    toastStore.setState({ toast: null });
    const showOutcome = () => showToast('Nothing new was sent');
    expect(await sendOnce(order({ showOutcome }))).toEqual({ kind: 'busy' });
    await vi.waitFor(() => expect(confirmMock).toHaveBeenCalled());
    expect(toastStore.getState().toast?.text).toBe('Nothing new was sent');
  });

  test('shows an outcome that the first check after a restart finds, without a message about the check', async () => {
    await server.requestData(PATH.slice(1), ORDER);
    await storeAttempt(createStoredAttempt({ at: Date.now() }));
    toastStore.setState({ toast: null });
    startOutcomeRecovery();
    await vi.waitFor(() => expect(confirmMock).toHaveBeenCalled());
    expect(toastStore.getState().toast).toBeNull();
  });

  test("doesn't count an outcome as seen while the script of its dialog can't be loaded", async () => {
    vi.mocked(preloadOverlays).mockRejectedValueOnce(new TypeError('Failed to fetch'));
    await storeAttempt(createStoredAttempt({ outcome: storedOutcome('placed') }));
    startOutcomeRecovery();
    await new Promise((resolve) => setTimeout(resolve, 300));
    expect(confirmMock).not.toHaveBeenCalled();
    expect(storedAttempts()).toMatchObject([{ isOpen: true }]);
    await vi.waitFor(() => expect(confirmMock).toHaveBeenCalled(), 2000);
  });

  test('shows that an order was placed as the headline, with the order below it', async () => {
    const successText = () => 'Order placed';
    defineLookUp('testPlaced', {
      title: () => 'Buy 2 BTC',
      find: null,
      successText,
      isOrder: true,
    });
    await storeAttempt(
      createStoredAttempt({ kind: 'testPlaced', outcome: storedOutcome('placed') }),
    );
    startOutcomeRecovery();
    const texts = { title: 'Order placed', message: 'Buy 2 BTC' };
    await vi.waitFor(() =>
      expect(confirmMock).toHaveBeenCalledWith(expect.objectContaining(texts)),
    );
  });

  test.each([
    ['Canceled at once', { deviationText: 'Canceled at once' }],
    ['Order placed', ['1']],
  ])('checks how an accepted order has ended, and shows "%s"', async (expectedText, result) => {
    const successText = () => 'Order placed';
    const find = async () => {
      // Simulates a slow connection.
      await new Promise((resolve) => setTimeout(resolve, 1700));
      return result;
    };
    const definition = { title: () => 'Buy 2 BTC', find, successText, canOutcomeChange: true };
    defineLookUp('testEnded', definition);
    await storeAttempt(
      createStoredAttempt({ kind: 'testEnded', outcome: storedOutcome('placed') }),
    );
    startOutcomeRecovery();
    const texts = { title: 'Buy 2 BTC', message: expectedText };
    await vi.waitFor(
      () => expect(confirmMock).toHaveBeenCalledWith(expect.objectContaining(texts)),
      4000,
    );
  });

  test('shows the known outcome within two seconds after another tap, even if the records never load', async () => {
    const find = () => new Promise<LookUpResult>(() => {});
    defineLookUp('testNever', { title: () => 'Buy 2 BTC', find, canOutcomeChange: true });
    await storeAttempt(
      createStoredAttempt({ kind: 'testNever', outcome: storedOutcome('placed') }),
    );
    expect(await sendOnce(order())).toEqual({ kind: 'busy' });
    await vi.waitFor(() => expect(confirmMock).toHaveBeenCalled(), 2500);
  });

  test('counts a displayed outcome as seen if the user repeats the action', async () => {
    const showOutcome = () => new Promise(() => {});
    expect(await sendOnce(order({ showOutcome }))).toMatchObject({ kind: 'placed' });
    expect(await sendOnce(order({ isTap: false }))).toMatchObject({ kind: 'placed' });
    expect(confirmMock).not.toHaveBeenCalled();
  });

  test('repeats an idempotent action right after a restart, and shows one outcome for both requests', async () => {
    const isRecorded = vi.fn(async () => ordersAtExchange().length > 0);
    const interrupted = createStoredAttempt({ kind: 'test', at: Date.now(), mayRepeat: true });
    await storeAttempt(interrupted);
    const repetition = order({ mayRepeat: true, lookUp: lookUpWith(isRecorded) });
    skipWaiting();
    startOutcomeRecovery();
    await vi.waitFor(() => expect(isRecorded).toHaveBeenCalled());
    expect(await sendOnce(repetition)).toMatchObject({ kind: 'placed' });
    await vi.waitFor(() =>
      expect(storedAttempts().map(({ isOpen }) => isOpen)).toEqual([false, false]),
    );
    expect(confirmMock).not.toHaveBeenCalled();
  });

  test('shows that nothing was sent if the app was closed between the tap and the request', async () => {
    await storeAttempt(createStoredAttempt({ hasLeft: false }));
    startOutcomeRecovery();
    await vi.waitFor(() => expect(confirmMock).toHaveBeenCalledWith(droppedTexts()));
    await vi.waitFor(() => expect(storedAttempts()).toEqual([]));
    expect(await sendOnce(order())).toMatchObject({ kind: 'placed' });
  });

  test("shows the outcome of a closed tab's action in the next tab that comes to the foreground", async () => {
    const page = Object.assign(new EventTarget(), { hidden: true });
    vi.stubGlobal('document', page);
    onTestFinished(() => void vi.unstubAllGlobals());
    startOutcomeRecovery();
    await storeAttempt(createStoredAttempt({ wanted: { volume: '8' } }));
    page.hidden = false;
    page.dispatchEvent(new Event('visibilitychange'));
    await vi.waitFor(() => expect(confirmMock).toHaveBeenCalledWith(title('8')));
  });

  test('shows the outcome only to the user who sent the action, after their next sign-in', async () => {
    startOutcomeRecovery();
    await beginScenario('slow network', { milliseconds: 300 });
    const outcome = sendOnce(order());
    await vi.waitFor(() => expect(storedAttempts()).toHaveLength(1));
    endSession();
    expect(await outcome).toBeNull();
    await completeSignIn(server.signIn('10000002'));
    expect(ordersAtExchange()).toHaveLength(1);
    expect(confirmMock).not.toHaveBeenCalled();
    await completeSignIn(server.signIn());
    await vi.waitFor(() => expect(confirmMock).toHaveBeenCalledWith(title('0.01')));
    expect(confirmMock).toHaveBeenCalledOnce();
  });

  describe('with the Web Locks of a browser', () => {
    const heldLocks = new Set<string>();
    /**
     * Simulates `locks.request`: `(name, run)` or `(name, { ifAvailable: true }, runIfFree)`. As in
     * a browser, a released lock is available only a moment later.
     */
    const request = async (name: string, ...[run, runIfFree]: ((lock: unknown) => unknown)[]) => {
      if (heldLocks.has(name)) return runIfFree?.(null);
      heldLocks.add(name);
      await (runIfFree ?? run)?.({ name });
      heldLocks.delete(name);
    };
    beforeEach(() => {
      heldLocks.clear();
      vi.stubGlobal('navigator', { locks: { request } });
    });
    afterEach(() => void vi.unstubAllGlobals());

    test.each([
      ['grants', request],
      ['refuses', () => Promise.reject(new DOMException('', 'SecurityError'))],
    ])(
      'reports an action without a response after a new sign-in if the browser %s locks',
      async (_, requestLock) => {
        vi.stubGlobal('navigator', { locks: { request: requestLock } });
        await beginScenario('default', { responses: [{ path: PATH, status: 502 }] });
        let endLookUp = (_: boolean) => {};
        const find = vi.fn(() => new Promise<boolean>((resolve) => (endLookUp = resolve)));
        const outcome = sendOnce(order({ lookUp: lookUpWith(find) }));
        await vi.waitFor(() => expect(find).toHaveBeenCalled());
        endSession();
        await completeSignIn(server.signIn());
        find.mockResolvedValue(true);
        endLookUp(true);
        expect(await outcome).toBeNull();
        await vi.waitFor(() => expect(confirmMock).toHaveBeenCalledOnce());
      },
    );

    test("doesn't wait for a tab that is suspended in the background", async () => {
      await storeAttempt(createStoredAttempt({ at: Date.now() - 100_000 }));
      heldLocks.add('onItsWay:old');
      // The records are checked only when an action is sent. If this returned false, the user would
      // wait forever.
      expect(canSendOrNotify('dependent action', key)).toBe(true);
      expect(await sendOnce(order())).toEqual({ kind: 'busy' });
      await vi.waitFor(() => expect(confirmMock).toHaveBeenCalledOnce());
      await vi.waitFor(() => expect(storedAttempts()).toMatchObject([{ isOpen: false }]));
    });
  });

  test('shows an outcome again if the session ended while it was displayed', async () => {
    startOutcomeRecovery();
    const showOutcome = () => endSession();
    await sendOnce(order({ showOutcome }));
    await completeSignIn(server.signIn());
    await vi.waitFor(() => expect(confirmMock).toHaveBeenCalledWith(title('0.01')));
  });

  test('shows an unknown outcome to a user who was signed out while their account was being deleted', async () => {
    defineLookUp('testDeletion', {
      title: () => 'Deletion',
      find: null,
      unknownText: () => 'Unknown whether it was deleted',
    });
    const deletion = createStoredAttempt({ kind: 'testDeletion', endsSession: true });
    await storeAttempt(deletion);
    endSession();
    startOutcomeRecovery();
    await vi.waitFor(() =>
      expect(confirmMock).toHaveBeenCalledWith(
        expect.objectContaining({ title: 'Deletion', message: 'Unknown whether it was deleted' }),
      ),
    );
    await vi.waitFor(() => expect(storedAttempts()).toMatchObject([{ isOpen: false }]));
  });

  test('hides unseen outcomes of earlier users and guests from the next guest', async () => {
    const unseen = { kind: 'testOrder', outcome: storedOutcome('placed') };
    await storeAttempt(createStoredAttempt({ ...unseen, id: 'registration', uid: null }));
    await storeAttempt(
      createStoredAttempt({ ...unseen, id: 'deletion', uid: '10000002', endsSession: true }),
    );
    startOutcomeRecovery();
    endSession();
    startOutcomeRecovery();
    await new Promise((resolve) => setTimeout(resolve, 200));
    expect(confirmMock).not.toHaveBeenCalled();
    // The user who sent the action still sees it.
    await completeSignIn(server.signIn('10000002'));
    await vi.waitFor(() => expect(confirmMock).toHaveBeenCalledOnce());
  });

  test("shows the outcome of a guest's action after the guest has signed in", async () => {
    startOutcomeRecovery();
    await beginScenario('slow network', {
      milliseconds: 900,
      responses: [{ path: PATH, msg: 'No' }],
    });
    endSession();
    const showOutcome = vi.fn();
    const outcome = sendOnce(order({ showOutcome }));
    await vi.waitFor(() => expect(storedAttempts()).toMatchObject([{ uid: null, hasLeft: true }]));
    await beginScenario('default');
    await completeSignIn(server.signIn());
    expect(showOutcome).not.toHaveBeenCalled();
    expect(await outcome).toBeNull();
    expect(showOutcome).toHaveBeenCalledWith(expect.objectContaining({ kind: 'refused' }));
    await vi.waitFor(() => expect(storedAttempts().filter(({ isOpen }) => isOpen)).toEqual([]));
  });

  test("shows after the next sign-in that an action wasn't sent because of the sign-out", async () => {
    startOutcomeRecovery();
    const outcome = sendOnce(order({ pause: 300 }));
    endSession();
    expect(await outcome).toBeNull();
    await completeSignIn(server.signIn('10000002'));
    await sendOnce(order({ isTap: false, checkBeforeSending: async () => false }));
    expect(confirmMock).not.toHaveBeenCalled();
    await completeSignIn(server.signIn());
    await vi.waitFor(() => expect(confirmMock).toHaveBeenCalledWith(droppedTexts()));
    expect(ordersAtExchange()).toHaveLength(0);
  });

  describe('ignores the records of other users', () => {
    /** Simulates the check for a closed position: other users don't have that position either. */
    const isPositionClosed = vi.fn(async () => currentSession().uid !== '10000001');
    const untilShownAsUnknown = () =>
      vi.waitFor(() =>
        expect(confirmMock).toHaveBeenCalledWith(
          expect.objectContaining({ message: l10nTranslate('sending_unknownSetting') }),
        ),
      );

    test('if the action is refused after a sign-out', async () => {
      startOutcomeRecovery();
      await beginScenario('slow network', {
        milliseconds: 300,
        responses: [{ path: PATH, code: '5' }],
      });
      const outcome = sendOnce(order({ mayRepeat: true, lookUp: lookUpWith(isPositionClosed) }));
      await vi.waitFor(() => expect(storedAttempts()).toHaveLength(1));
      await completeSignIn(server.signIn('10000002'));
      expect(await outcome).toBeNull();
      skipWaiting();
      await completeSignIn(server.signIn());
      await untilShownAsUnknown();
    });

    test('if the user signs out while the records are being checked', async () => {
      // Defines the look-up for stored attempts of the kind `test`.
      lookUpWith(isPositionClosed);
      const attempt = createStoredAttempt({ kind: 'test', at: Date.now() });
      await storeAttempt(attempt);
      skipWaiting();
      expect(await sendOnce(order())).toEqual({ kind: 'busy' });
      await vi.waitFor(() => expect(isPositionClosed).toHaveBeenCalled());
      await completeSignIn(server.signIn('10000002'));
      await new Promise((resolve) => setTimeout(resolve, 10_000));
      startOutcomeRecovery();
      await completeSignIn(server.signIn());
      await untilShownAsUnknown();
    });
  });

  test('reports an unknown outcome if an action that ends the session is rejected because the session is invalid', async () => {
    await beginScenario('default', { responses: [{ path: PATH, code: '10002' }] });
    const showOutcome = vi.fn();
    expect(await sendOnce(order({ endsSession: true, showOutcome }))).toEqual({
      kind: 'unknown',
    });
    expect(currentSession().uid).toBeNull();
    expect(showOutcome).toHaveBeenCalledWith({ kind: 'unknown' });
  });

  test('sends an action that ends the session even if the session check is slow', async () => {
    await beginScenario('slow network', { milliseconds: 2100 });
    expect(await sendOnce(order({ endsSession: true }))).toMatchObject({ kind: 'placed' });
  });

  test("doesn't show the next user an action that has ended the previous session", async () => {
    await beginScenario('slow network', { milliseconds: 1000 });
    const showOutcome = vi.fn();
    const outcome = sendOnce(order({ endsSession: true, showOutcome }));
    await vi.waitFor(() => expect(storedAttempts()).toHaveLength(1), 5000);
    await new Promise((resolve) => setTimeout(resolve, 100));
    await beginScenario('default');
    await completeSignIn(server.signIn('10000002'));
    expect(await outcome).toBeNull();
    expect(showOutcome).not.toHaveBeenCalled();
  });
});
