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
import { HELD_MS } from '@/ui-kit/LoadingOverlay/holds';
import { openOverlays } from '@/ui-kit/overlays/openOverlays';
import { preloadOverlays } from '@/ui-kit/overlays/preloadOverlays';
import { showToast, toastStore } from '@/ui-kit/Toast/showToast';
import { spotOrdersOf } from '../../../sandbox/features/spot/SpotOrders';
import { startTestExchange, type TestExchange } from '../../../sandbox/testing';
import {
  type Action,
  isFreeOrTell,
  isMadeIn,
  type LookUp,
  lookUp,
  resumeSending,
  sendOnce,
} from '.';
import type { Seen } from './lookUp';

vi.mock('@/ui-kit/ConfirmDialog/confirm', () => ({ confirm: vi.fn(async () => false) }));
vi.mock('@/ui-kit/overlays/preloadOverlays', () => ({ preloadOverlays: vi.fn(async () => {}) }));
const told = vi.mocked(confirm);

const PATH = '/spot/api/order/create';
const ORDER = { side: 'BUY', price: '60000', volume: '0.01', symbol: 'BTCUSDT', type: '1' };

let server: TestExchange;
/** Under a name of its own, each test begins without the taps of the one before. */
let key = '';

beforeEach(async ({ task }) => {
  for (const method of ['debug', 'warn', 'error'] as const) {
    vi.spyOn(console, method).mockImplementation(() => {});
  }
  key = task.id;
  told.mockClear();
  server = await startTestExchange({ now: () => Date.now() });
  await connectTo(server);
  await signInTo(server);
});
afterEach(async () => {
  vi.useRealTimers();
  await server.close();
});

/** As a page that is gone has written it down, without an answer. */
const leftOpen = (fields: object = {}) => ({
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
const writeDown = (attempt: { readonly id: string }) =>
  secureStore().set(`onItsWay:${attempt.id}`, JSON.stringify(attempt));

const answered = (kind: string, at = Date.now()) => ({ kind, words: null, found: [], at });

/** What is on its way, as the device keeps it. */
const writtenDown = () =>
  secureStore()
    .keys()
    .filter((name) => name.startsWith('onItsWay:'))
    .map((name) => JSON.parse(secureStore().get(name) ?? ''));

const begin = (name: string, options = {}) =>
  fetch(`${server.url}/sandbox/scenario`, {
    method: 'POST',
    headers: { 'content-type': 'application/json' },
    body: JSON.stringify({ name, ...options }),
  });

const ordersAtExchange = () => spotOrdersOf(server.exchange()).ordersOf('10000001');

/** As the exchange has them, without the way through its lists. */
const findOrders = lookUp('testOrder', {
  title: ({ volume }: { readonly volume: string }) => `Order ${volume}`,
  find: async ({ volume }, time) =>
    ordersAtExchange()
      .filter((one) => isMadeIn(time, one.time) && String(one.volume) === volume)
      .map(({ id }) => id),
});

/** Finds nothing by itself. */
const foundBy = (find: () => Promise<Seen>, patience = 60_000): LookUp => ({
  ...lookUp('test', { title: () => 'Test', find })(null),
  patience,
});

const order = (fields: Partial<Action<string[]>> = {}): Action<string[]> => ({
  key,
  path: PATH,
  body: ORDER,
  read: list(text),
  find: findOrders({ volume: '0.01' }),
  ...fields,
});

/** As a phone says it that has `waited` for one, and `meanwhile` has ended. */
function findNoConnection(waited = 0, meanwhile: () => Promise<unknown> = async () => {}) {
  const { fetch } = globalThis;
  const problem = Object.assign(new TypeError('no connection'), { neverLeft: true });
  vi.useFakeTimers({ toFake: ['performance'] });
  const fetching = vi.spyOn(globalThis, 'fetch').mockImplementation(async (address, options) => {
    if (!`${address}`.includes(PATH)) return fetch(address, options);
    await meanwhile();
    vi.advanceTimersByTime(waited);
    throw problem;
  });
  onTestFinished(() => fetching.mockRestore());
}

/** Runs timers as fast as they come, while the answers of the exchange take their own time. */
function hurry() {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] });
  const pump = setInterval(() => void vi.advanceTimersByTimeAsync(100), 2);
  onTestFinished(() => clearInterval(pump));
}

describe('however often it is tapped', () => {
  test('one request leaves, and the last tap of the burst counts', async () => {
    const tap = (volume: string) => sendOnce(order({ body: { ...ORDER, volume }, pause: 300 }));
    const taps = [tap('0.01'), tap('0.02'), tap('0.03')];
    expect(writtenDown()).toMatchObject([{ hasLeft: false }]);
    const outcomes = await Promise.all(taps);
    expect(outcomes).toMatchObject([null, null, { kind: 'placed', data: [expect.any(String)] }]);
    expect(ordersAtExchange().map(({ volume }) => String(volume))).toEqual(['0.03']);
  });

  test('taps that outlast a quick answer begin nothing new', async () => {
    const first = sendOnce(order());
    expect(await sendOnce(order())).toBeNull();
    expect(await first).toMatchObject({ kind: 'placed' });
    expect(await sendOnce(order())).toBeNull();
    expect(ordersAtExchange()).toHaveLength(1);
  });

  test('a later tap hears that one is still on its way', async () => {
    await begin('slow network', { milliseconds: 900 });
    const first = sendOnce(order());
    await new Promise((resolve) => setTimeout(resolve, 600));
    expect(await sendOnce(order())).toEqual({ kind: 'busy' });
    expect(await first).toMatchObject({ kind: 'placed' });
    expect(ordersAtExchange()).toHaveLength(1);
  });

  test('each action has an identity of its own, also in the same millisecond', async () => {
    const outcomes = await Promise.all([
      sendOnce(order({ key: `${key} 1` })),
      sendOnce(order({ key: `${key} 2` })),
    ]);
    expect(outcomes).toMatchObject([{ kind: 'placed' }, { kind: 'placed' }]);
    expect(ordersAtExchange()).toHaveLength(2);
  });
});

describe('in its time or never', () => {
  const sleep = (milliseconds: number) => vi.setSystemTime(Date.now() + milliseconds);

  test.each([
    ['in time', 1900, 'placed'],
    ['too late', 2000, 'dropped'],
    ['after a night', 8 * 60 * 60 * 1000, 'dropped'],
  ])('a page that sleeps after the tap and wakes up %s', async (_, late, kind) => {
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] });
    const outcome = sendOnce(order({ pause: 1000 }));
    // There is nothing yet that would be worth waiting for.
    const patient = sendOnce(order({ key: `${key} 2`, pause: 1000, decides: true }));
    sleep(late);
    vi.advanceTimersByTime(1000);
    expect([await outcome, await patient]).toMatchObject([{ kind }, { kind }]);
    expect(ordersAtExchange()).toHaveLength(kind === 'placed' ? 2 : 0);
  });

  test('what another tab sends while this one is checked is the one that counts', async () => {
    const mayLeave = () => writeDown(leftOpen({ at: Date.now(), isOpen: false }));
    expect(await sendOnce(order({ mayLeave }))).toEqual({ kind: 'busy' });
    expect(ordersAtExchange()).toEqual([]);
  });

  test('what was checked for too long before it could leave is dropped', async () => {
    vi.useFakeTimers({ toFake: ['Date'] });
    const mayLeave = async () => {
      sleep(2500);
      return true;
    };
    expect(await sendOnce(order({ mayLeave }))).toEqual({ kind: 'dropped' });
    expect(ordersAtExchange()).toHaveLength(0);
    // What decides about money is waited for.
    const patient = order({ key: `${key} 2`, mayLeave, decides: true });
    expect(await sendOnce(patient)).toMatchObject({ kind: 'placed' });
  });
});

describe('a lost answer', () => {
  test('the record is found, and isn’t taken for that of the next action', async () => {
    hurry();
    const onSearch = vi.fn();
    const send = (number: number) => sendOnce(order({ key: `${key} ${number}`, onSearch }));
    expect(await send(1)).toMatchObject({ kind: 'placed' });
    await begin('lost answers', { path: PATH });
    expect(await send(2)).toMatchObject({ kind: 'placed', data: null });
    expect(onSearch).toHaveBeenCalledOnce();
    expect(ordersAtExchange()).toHaveLength(2);

    await begin('default', { answers: [{ path: PATH, status: 502 }] });
    expect(await send(3)).toEqual({ kind: 'unknown' });
    expect(ordersAtExchange()).toHaveLength(2);
  });

  test('what was there before the tap proves nothing, whoever has sent it', async () => {
    hurry();
    expect(await sendOnce(order())).toMatchObject({ kind: 'placed' });
    // From another browser.
    await server.dataOf(PATH.slice(1), ORDER);
    await new Promise((resolve) => setTimeout(resolve, 8000));
    await begin('default', { answers: [{ path: PATH, status: 502 }] });
    expect(await sendOnce(order({ isTap: false }))).toEqual({ kind: 'unknown' });
    expect(ordersAtExchange()).toHaveLength(2);
  });

  test('is found though one like it, a minute before, never arrived', async () => {
    const outcome = answered('unknown');
    await writeDown(leftOpen({ isOpen: false, outcome }));
    await begin('lost answers', { path: PATH });
    hurry();
    expect(await sendOnce(order())).toMatchObject({ kind: 'placed' });
  });

  test('a gateway gives up, the exchange takes it much later: one order, never a second', async () => {
    hurry();
    await begin('slow gateway', { path: PATH, seconds: 40 });
    expect(await sendOnce(order())).toEqual({
      kind: 'placed',
      data: null,
      found: [expect.any(String)],
    });
    expect(ordersAtExchange()).toHaveLength(1);
  });

  test('holds up its equal and what awaits it, and nothing else', async () => {
    const keyOf = (name: string) => `${key} ${name}`;
    await begin('default', { answers: [{ path: PATH, status: 502 }] });
    const searched = new Promise<void>((onSearch) => {
      void sendOnce(order({ key: keyOf('margin'), find: foundBy(async () => false), onSearch }));
    });
    await searched;
    await begin('default');
    const awaits = [keyOf('margin')];
    expect(await sendOnce(order({ key: keyOf('addition'), awaits }))).toEqual({ kind: 'busy' });
    expect(await sendOnce(order({ key: keyOf('stopLoss') }))).toMatchObject({ kind: 'placed' });
    expect(ordersAtExchange()).toHaveLength(1);
  });

  test('a change that is looked up is done as soon as its record says so', async () => {
    hurry();
    await begin('lost answers', { path: PATH });
    const find = vi.fn(async () => find.mock.calls.length === 3);
    expect(await sendOnce(order({ find: foundBy(find) }))).toEqual({ kind: 'placed', data: null });
  });

  test('a phone that sleeps meanwhile has time to find its network again', async () => {
    hurry();
    await begin('lost answers', { path: PATH });
    const find = vi.fn(async () => {
      const looks = find.mock.calls.length;
      if (looks === 1) setTimeout(() => vi.setSystemTime(Date.now() + 600_000), 1000);
      if (looks < 4) throw new Error('no network');
      return true;
    });
    expect(await sendOnce(order({ find: foundBy(find) }))).toMatchObject({ kind: 'placed' });
  });

  test('while nobody can look, it is tried every few seconds only', async () => {
    hurry();
    await begin('lost answers', { path: PATH });
    const find = vi.fn(() => Promise.reject(new Error('no network')));
    expect(await sendOnce(order({ find: foundBy(find, 0) }))).toEqual({ kind: 'unknown' });
    expect(find.mock.calls.length).toBeLessThan(6);
  });

  test('a clock that is set back meanwhile keeps nobody waiting', async () => {
    hurry();
    await begin('lost answers', { path: PATH });
    const find = vi.fn(async () => {
      if (find.mock.calls.length === 1) vi.setSystemTime(Date.now() - 3_600_000);
      return false;
    });
    expect(await sendOnce(order({ find: foundBy(find, 500) }))).toMatchObject({ kind: 'unknown' });
  });

  describe.each([
    { status: 500, code: '10007' },
    { status: 200, code: '500' },
  ])('what a server in trouble gives a reason for ($status, "$code") is', (answer) => {
    test.each([
      ['done all the same', async () => true, { kind: 'placed' }],
      ['refused where there is no record', async () => false, { kind: 'refused', message: 'Busy' }],
      ['unknown where nobody can look', () => Promise.reject(new Error()), { kind: 'unknown' }],
    ])('%s', async (_, find, expected) => {
      hurry();
      await begin('default', { answers: [{ path: PATH, msg: 'Busy', ...answer }] });
      expect(await sendOnce(order({ find: foundBy(find) }))).toMatchObject(expected);
    });
  });

  test('who is refused with the number of an error waits for no more than its record would take', async () => {
    hurry();
    await begin('default', { answers: [{ path: PATH, code: '500', msg: 'No' }] });
    const looks: number[] = [];
    const find = foundBy(async () => looks.push(Date.now()) > 9);
    expect(await sendOnce(order({ find }))).toMatchObject({ kind: 'refused', message: 'No' });
    const [first = 0, second = 0, another] = looks;
    expect(second - first).toBeLessThan(HELD_MS);
    expect(another).toBeUndefined();
  });

  test('who has left the account hears nothing of it', async () => {
    await begin('lost answers', { path: PATH });
    const outcome = sendOnce(order({ onSearch: endSession, find: foundBy(async () => false) }));
    expect(await outcome).toBeNull();
  });
});

describe('a clear no is told at once', () => {
  const neverAsked = foundBy(() => Promise.reject(new Error('nothing to look for')));

  test.each([
    ['a refusal', { body: { ...ORDER, volume: '900' } }, {}, '余额不足'],
    ['maintenance', {}, { name: 'maintenance' }, '交易所维护中，请稍后再试'],
  ])('%s', async (_, fields, { name = 'default' }: { name?: string }, message) => {
    await begin(name);
    const outcome = await sendOnce(order({ ...fields, find: neverAsked }));
    expect(outcome).toMatchObject({ kind: 'refused', message });
  });

  test('no network', async () => {
    await server.close();
    networkStatus.setState('none');
    onTestFinished(() => networkStatus.setState(null));
    expect(await sendOnce(order({ find: neverAsked }))).toMatchObject({ kind: 'refused' });
  });

  test('what a phone can’t send at once can be tried again at once', async () => {
    findNoConnection();
    expect(await sendOnce(order({ find: neverAsked }))).toMatchObject({ kind: 'refused' });
  });

  test('no connection in time, as the phone says', async () => {
    findNoConnection(14_000);
    let read = () => {};
    const tell = () => new Promise<void>((resolve) => (read = resolve));
    expect(await sendOnce(order({ find: neverAsked, tell }))).toEqual({ kind: 'dropped' });
    // Also after a restart it is told as not sent.
    expect(writtenDown()).toMatchObject([{ isOpen: true, hasLeft: false }]);
    read();
    await vi.waitFor(() => expect(writtenDown()).toEqual([]));
  });
});

describe('a change that can do no harm twice', () => {
  const repeatable = (find: LookUp) => order({ isTap: false, mayRepeat: true, find });

  test('goes again while the first is looked for, and the last one tells for both', async () => {
    await begin('default', { answers: [{ path: PATH, status: 502 }] });
    const onSearch = vi.fn();
    const isThere = vi.fn(async () => ordersAtExchange().length > 0);
    const first = sendOnce({ ...repeatable(foundBy(isThere)), onSearch });
    await vi.waitFor(() => expect(isThere).toHaveBeenCalled());
    await begin('default');
    expect(await sendOnce(repeatable(foundBy(isThere)))).toMatchObject({ kind: 'placed' });
    expect(await first).toBeNull();
  });

  test('is looked for though the second has never left: the first may have done it', async () => {
    await begin('default', { answers: [{ path: PATH, status: 502 }] });
    let isDone = false;
    const find = foundBy(async () => isDone);
    let first: Promise<unknown> | undefined;
    await new Promise<void>((onSearch) => {
      first = sendOnce({ ...repeatable(find), onSearch });
    });
    findNoConnection(14_000);
    const second = sendOnce({ ...repeatable(find), onSearch: () => (isDone = true) });
    expect([await first, await second]).toMatchObject([null, { kind: 'placed' }]);
  });

  test('is looked for, too, where the first was given up before the second has failed', async () => {
    await begin('default', { answers: [{ path: PATH, status: 502 }] });
    let giveUp = (_: boolean) => {};
    const isThere = new Promise<boolean>((resolve) => (giveUp = resolve));
    let first: Promise<unknown> | undefined;
    await new Promise<void>((onSearch) => {
      first = sendOnce({ ...repeatable(foundBy(() => isThere, 0)), onSearch });
    });
    findNoConnection(14_000, () => {
      giveUp(false);
      return first ?? Promise.reject();
    });
    const second = sendOnce(repeatable(foundBy(async () => true)));
    expect(await second).toMatchObject({ kind: 'placed' });
  });

  test('is waited for where only its answer tells all', async () => {
    await begin('slow network', { milliseconds: 3500 });
    const onLate = vi.fn();
    const find = foundBy(async () => true);
    const outcome = await sendOnce({ ...repeatable(find), onLate, needsAnswer: true });
    expect(outcome).toMatchObject({ kind: 'placed', data: [expect.any(String)] });
    expect(onLate).toHaveBeenCalledExactlyOnceWith(false);
  });

  test('goes again while the first is on its way for long', async () => {
    await begin('slow network', { milliseconds: 4500 });
    const onLate = vi.fn();
    const find = foundBy(async () => ordersAtExchange().length > 0);
    const first = sendOnce({ ...repeatable(find), onLate });
    await vi.waitFor(() => expect(onLate).toHaveBeenCalled(), 5000);
    await begin('default');
    expect(await sendOnce(repeatable(find))).toMatchObject({ kind: 'placed' });
    expect(await first).toBeNull();
  });

  test.each([
    ['refused', { code: '9', msg: 'It is done already' }],
    ['lost', { status: 502 }],
  ])('is done when the first one was, though the second is %s', async (_, answer) => {
    await begin('slow network', { milliseconds: 4500 });
    const onLate = vi.fn();
    const cannotTell = foundBy(async () => false, 0);
    const first = sendOnce({ ...repeatable(cannotTell), onLate });
    await vi.waitFor(() => expect(onLate).toHaveBeenCalled(), 5000);
    await begin('slow network', { milliseconds: 2500, answers: [{ path: PATH, ...answer }] });
    const second = sendOnce(repeatable(cannotTell));
    expect(await first).toBeNull();
    expect(await second).toMatchObject({ kind: 'placed', data: [expect.any(String)] });
  });

  test('is done when the exchange refuses what the first has done already', async () => {
    const refused = { body: { ...ORDER, volume: '900' } };
    const isDone = foundBy(async () => true);
    expect(await sendOnce({ ...repeatable(isDone), ...refused })).toMatchObject({ kind: 'placed' });
    const isNot = foundBy(async () => false);
    expect(await sendOnce({ ...repeatable(isNot), ...refused })).toMatchObject({ kind: 'refused' });
  });

  test('is late, too, while its refusal is checked, which the sheet for its codes waits for', async () => {
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
    const onLate = vi.fn();
    const slow = foundBy(async () => {
      vi.advanceTimersByTime(HELD_MS);
      return true;
    });
    await sendOnce({ ...repeatable(slow), body: { ...ORDER, volume: '900' }, onLate });
    expect(onLate).toHaveBeenCalledExactlyOnceWith(false);
  });

  test('is refused whatever came of earlier ones, also of one that was unread when its user came back', async () => {
    const isNot = foundBy(async () => false);
    const tell = () => new Promise(() => {});
    expect(await sendOnce({ ...repeatable(isNot), tell })).toMatchObject({ kind: 'placed' });
    resumeSending();
    await new Promise((resolve) => setTimeout(resolve, 100));
    expect(await sendOnce(repeatable(isNot))).toMatchObject({ kind: 'placed' });
    const refused = { body: { ...ORDER, volume: '900' } };
    expect(await sendOnce({ ...repeatable(isNot), ...refused })).toMatchObject({ kind: 'refused' });
  });

  test('is refused, too, after one that another tab has told of since its user had signed out', async () => {
    await begin('default', { answers: [{ path: PATH, status: 502 }] });
    const isNot = foundBy(async () => false);
    const first = sendOnce({ ...repeatable(isNot), onSearch: endSession });
    expect(await first).toBeNull();
    for (const { id } of writtenDown()) await secureStore().remove(`onItsWay:${id}`);
    await completeSignIn(server.signIn());
    expect(await sendOnce(repeatable(isNot))).toMatchObject({ kind: 'placed' });
    const refused = { body: { ...ORDER, volume: '900' } };
    expect(await sendOnce({ ...repeatable(isNot), ...refused })).toMatchObject({ kind: 'refused' });
  });
});

describe('what outlives the page or the session', () => {
  const title = (volume: string) => expect.objectContaining({ title: `Order ${volume}` });
  const dropped = () =>
    expect.objectContaining({
      title: l10nTranslate('sending_dropped'),
      message: `Order 0.01\n${l10nTranslate('sending_droppedTips')}`,
    });

  test('it is on the disk before it leaves, without its body, and open until its user has read of it', async () => {
    let read = () => {};
    const tell = () =>
      new Promise<void>((resolve) => {
        read = resolve;
      });
    let keep = () => {};
    const isKept = new Promise<boolean>((resolve) => {
      keep = () => resolve(true);
    });
    const set = secureStore().set.bind(secureStore());
    vi.spyOn(secureStore(), 'set').mockImplementationOnce(async (...entry) => {
      await isKept;
      return set(...entry);
    });
    const instead = () => 'Half of it';
    const outcome = sendOnce(order({ body: { ...ORDER, googleCode: '123456' }, tell, instead }));
    await new Promise((resolve) => setTimeout(resolve, 200));
    expect(ordersAtExchange()).toHaveLength(0);
    keep();
    await outcome;
    const known = { kind: 'placed', words: 'Half of it' };
    expect(writtenDown()).toMatchObject([{ isOpen: true, outcome: known }]);
    expect(JSON.stringify(writtenDown())).not.toContain('123456');
    read();
    await vi.waitFor(() => expect(writtenDown()).toMatchObject([{ isOpen: false }]));
  });

  test('a device that doesn’t answer holds nothing up', async () => {
    vi.spyOn(secureStore(), 'set').mockReturnValueOnce(new Promise(() => {}));
    expect(await sendOnce(order())).toMatchObject({ kind: 'placed' });
  });

  test.each([
    ['the exchange has it', { at: Date.now() }, 'sending_done'],
    ['the exchange never got it', { wanted: { volume: '0.02' } }, 'sending_unknownSetting'],
    ['one like it came when it could no longer arrive', {}, 'sending_unknownSetting'],
    [
      'nobody knew, and now it is there',
      { at: Date.now(), outcome: answered('unknown') },
      'sending_done',
    ],
    ['the answer had come, and was never read', { outcome: answered('placed') }, 'sending_done'],
  ])(
    'who sends again at once after a restart hears of the first one: %s',
    async (_, fields, said) => {
      await server.dataOf(PATH.slice(1), ORDER);
      const attempt = leftOpen(fields);
      await writeDown(attempt);
      expect(await sendOnce(order())).toEqual({ kind: 'busy' });
      await vi.waitFor(() => expect(told).toHaveBeenCalled());
      expect(told).toHaveBeenCalledWith(
        expect.objectContaining({
          title: `Order ${attempt.wanted.volume}`,
          message: l10nTranslate(said),
        }),
      );
      expect(ordersAtExchange()).toHaveLength(1);
      expect(await sendOnce(order({ isTap: false }))).toMatchObject({ kind: 'placed' });
    },
  );

  test('who asks by another tap hears of the last one over whatever is open', async () => {
    openOverlays.setState(1, true);
    onTestFinished(() => openOverlays.setState(0, true));
    await writeDown(leftOpen({ outcome: answered('placed') }));
    resumeSending();
    await new Promise((resolve) => setTimeout(resolve, 100));
    expect(told).not.toHaveBeenCalled();
    expect(await sendOnce(order())).toEqual({ kind: 'busy' });
    await vi.waitFor(() =>
      expect(told).toHaveBeenCalledWith(expect.objectContaining({ aboveAllPages: true })),
    );
    openOverlays.setState(0, true);
    expect(await sendOnce(order({ isTap: false }))).toMatchObject({ kind: 'placed' });
    expect(told).toHaveBeenCalledOnce();
  });

  test('who sends again at once after a restart reads that nothing new was sent, and nothing over it', async () => {
    await server.dataOf(PATH.slice(1), ORDER);
    await writeDown(leftOpen({ at: Date.now() }));
    toastStore.setState({ toast: null });
    const tell = () => showToast('Nothing new was sent');
    expect(await sendOnce(order({ tell }))).toEqual({ kind: 'busy' });
    await vi.waitFor(() => expect(told).toHaveBeenCalled());
    expect(toastStore.getState().toast?.text).toBe('Nothing new was sent');
  });

  test('what the first look finds after a restart is told at once, with nothing over it', async () => {
    await server.dataOf(PATH.slice(1), ORDER);
    await writeDown(leftOpen({ at: Date.now() }));
    toastStore.setState({ toast: null });
    resumeSending();
    await vi.waitFor(() => expect(told).toHaveBeenCalled());
    expect(toastStore.getState().toast).toBeNull();
  });

  test('what came of it isn’t taken for read while the script of its dialog is lost', async () => {
    vi.mocked(preloadOverlays).mockRejectedValueOnce(new TypeError('Failed to fetch'));
    await writeDown(leftOpen({ outcome: answered('placed') }));
    resumeSending();
    await new Promise((resolve) => setTimeout(resolve, 300));
    expect(told).not.toHaveBeenCalled();
    expect(writtenDown()).toMatchObject([{ isOpen: true }]);
    await vi.waitFor(() => expect(told).toHaveBeenCalled(), 2000);
  });

  test('above the name of an order that was placed stands that it was', async () => {
    const placed = () => 'Order placed';
    lookUp('testPlaced', { title: () => 'Buy 2 BTC', find: null, placed, isOrder: true });
    await writeDown(leftOpen({ kind: 'testPlaced', outcome: answered('placed') }));
    resumeSending();
    const words = { title: 'Order placed', message: 'Buy 2 BTC' };
    await vi.waitFor(() => expect(told).toHaveBeenCalledWith(expect.objectContaining(words)));
  });

  test.each([
    ['Canceled at once', { instead: 'Canceled at once' }],
    ['Order placed', ['1']],
  ])('an order to which the exchange had said yes is told as it ended: %s', async (said, seen) => {
    const placed = () => 'Order placed';
    const find = async () => {
      // As on a slow line.
      await new Promise((resolve) => setTimeout(resolve, 1700));
      return seen;
    };
    const how = { title: () => 'Buy 2 BTC', find, placed, mayEndOtherwise: true };
    lookUp('testEnded', how);
    await writeDown(leftOpen({ kind: 'testEnded', outcome: answered('placed') }));
    resumeSending();
    const words = { title: 'Buy 2 BTC', message: said };
    await vi.waitFor(() => expect(told).toHaveBeenCalledWith(expect.objectContaining(words)), 4000);
  });

  test('who asks for an order hears within two seconds what is known, though its records never come', async () => {
    const find = () => new Promise<Seen>(() => {});
    lookUp('testNever', { title: () => 'Buy 2 BTC', find, mayEndOtherwise: true });
    await writeDown(leftOpen({ kind: 'testNever', outcome: answered('placed') }));
    expect(await sendOnce(order())).toEqual({ kind: 'busy' });
    await vi.waitFor(() => expect(told).toHaveBeenCalled(), 2500);
  });

  test('who taps again where he is being told has read it', async () => {
    const tell = () => new Promise(() => {});
    expect(await sendOnce(order({ tell }))).toMatchObject({ kind: 'placed' });
    expect(await sendOnce(order({ isTap: false }))).toMatchObject({ kind: 'placed' });
    expect(told).not.toHaveBeenCalled();
  });

  test('what may be repeated goes again at once after a restart, and is told once', async () => {
    const isThere = vi.fn(async () => ordersAtExchange().length > 0);
    const left = leftOpen({ kind: 'test', at: Date.now(), mayRepeat: true });
    await writeDown(left);
    const again = order({ mayRepeat: true, find: foundBy(isThere) });
    hurry();
    resumeSending();
    await vi.waitFor(() => expect(isThere).toHaveBeenCalled());
    expect(await sendOnce(again)).toMatchObject({ kind: 'placed' });
    await vi.waitFor(() =>
      expect(writtenDown().map(({ isOpen }) => isOpen)).toEqual([false, false]),
    );
    expect(told).not.toHaveBeenCalled();
  });

  test('who has tapped hears that nothing has left when the app ended before', async () => {
    await writeDown(leftOpen({ hasLeft: false }));
    resumeSending();
    await vi.waitFor(() => expect(told).toHaveBeenCalledWith(dropped()));
    await vi.waitFor(() => expect(writtenDown()).toEqual([]));
    expect(await sendOnce(order())).toMatchObject({ kind: 'placed' });
  });

  test('what a closed tab has sent is told by the next one that comes to the front', async () => {
    const page = Object.assign(new EventTarget(), { hidden: true });
    vi.stubGlobal('document', page);
    onTestFinished(() => void vi.unstubAllGlobals());
    resumeSending();
    await writeDown(leftOpen({ wanted: { volume: '8' } }));
    page.hidden = false;
    page.dispatchEvent(new Event('visibilitychange'));
    await vi.waitFor(() => expect(told).toHaveBeenCalledWith(title('8')));
  });

  test('its owner hears of it when he is back, and nobody else', async () => {
    resumeSending();
    await begin('slow network', { milliseconds: 300 });
    const outcome = sendOnce(order());
    await vi.waitFor(() => expect(writtenDown()).toHaveLength(1));
    endSession();
    expect(await outcome).toBeNull();
    await completeSignIn(server.signIn('10000002'));
    expect(ordersAtExchange()).toHaveLength(1);
    expect(told).not.toHaveBeenCalled();
    await completeSignIn(server.signIn());
    await vi.waitFor(() => expect(told).toHaveBeenCalledWith(title('0.01')));
    expect(told).toHaveBeenCalledOnce();
  });

  describe('in a browser, where a page holds what it looks after', () => {
    /** What is let go is free only a moment later. */
    const held = new Set<string>();
    const request = async (name: string, ...[run, whereFree]: ((lock: unknown) => unknown)[]) => {
      if (held.has(name)) return whereFree?.(null);
      held.add(name);
      await (whereFree ?? run)?.({ name });
      held.delete(name);
    };
    beforeEach(() => {
      held.clear();
      vi.stubGlobal('navigator', { locks: { request } });
    });
    afterEach(() => void vi.unstubAllGlobals());

    test.each([
      ['grants', request],
      ['refuses', () => Promise.reject(new DOMException('', 'SecurityError'))],
    ])('reports a lost action after a new sign-in if the browser %s locks', async (_, use) => {
      vi.stubGlobal('navigator', { locks: { request: use } });
      await begin('default', { answers: [{ path: PATH, status: 502 }] });
      let isBack = (_: boolean) => {};
      const find = vi.fn(() => new Promise<boolean>((resolve) => (isBack = resolve)));
      const outcome = sendOnce(order({ find: foundBy(find) }));
      await vi.waitFor(() => expect(find).toHaveBeenCalled());
      endSession();
      await completeSignIn(server.signIn());
      find.mockResolvedValue(true);
      isBack(true);
      expect(await outcome).toBeNull();
      await vi.waitFor(() => expect(told).toHaveBeenCalledOnce());
    });

    test('a page that sleeps on the answer keeps nobody waiting on another one', async () => {
      await writeDown(leftOpen({ at: Date.now() - 100_000 }));
      held.add('onItsWay:old');
      // Who is told to wait for it before he proves who he is would wait for ever: nobody looks for it.
      expect(isFreeOrTell('what waits for it', key)).toBe(true);
      expect(await sendOnce(order())).toEqual({ kind: 'busy' });
      await vi.waitFor(() => expect(told).toHaveBeenCalledOnce());
      await vi.waitFor(() => expect(writtenDown()).toMatchObject([{ isOpen: false }]));
    });
  });

  test('what went from the screen with the session is told again', async () => {
    resumeSending();
    const tell = () => endSession();
    await sendOnce(order({ tell }));
    await completeSignIn(server.signIn());
    await vi.waitFor(() => expect(told).toHaveBeenCalledWith(title('0.01')));
  });

  test('who was signed out while a deletion was on its way hears as a guest that nobody knows', async () => {
    lookUp('testDeletion', { title: () => 'Deletion', find: null, unknown: () => 'Nobody knows' });
    const deletion = leftOpen({ kind: 'testDeletion', endsSession: true });
    await writeDown(deletion);
    endSession();
    resumeSending();
    await vi.waitFor(() =>
      expect(told).toHaveBeenCalledWith(
        expect.objectContaining({ title: 'Deletion', message: 'Nobody knows' }),
      ),
    );
    await vi.waitFor(() => expect(writtenDown()).toMatchObject([{ isOpen: false }]));
  });

  test('what a guest has left unread no other one reads after a sign-in, nor what had signed the last user out', async () => {
    const unread = { kind: 'testOrder', outcome: answered('placed') };
    await writeDown(leftOpen({ ...unread, id: 'registration', uid: null }));
    await writeDown(leftOpen({ ...unread, id: 'deletion', uid: '10000002', endsSession: true }));
    resumeSending();
    endSession();
    resumeSending();
    await new Promise((resolve) => setTimeout(resolve, 200));
    expect(told).not.toHaveBeenCalled();
    // Its owner still does.
    await completeSignIn(server.signIn('10000002'));
    await vi.waitFor(() => expect(told).toHaveBeenCalledOnce());
  });

  test('a guest hears what has come of it also if he has signed in meanwhile', async () => {
    resumeSending();
    await begin('slow network', { milliseconds: 900, answers: [{ path: PATH, msg: 'No' }] });
    endSession();
    const tell = vi.fn();
    const outcome = sendOnce(order({ tell }));
    await vi.waitFor(() => expect(writtenDown()).toMatchObject([{ uid: null, hasLeft: true }]));
    await begin('default');
    await completeSignIn(server.signIn());
    expect(tell).not.toHaveBeenCalled();
    expect(await outcome).toBeNull();
    expect(tell).toHaveBeenCalledWith(expect.objectContaining({ kind: 'refused' }));
    await vi.waitFor(() => expect(writtenDown().filter(({ isOpen }) => isOpen)).toEqual([]));
  });

  test('who leaves the account before it can leave hears there that it hasn’t', async () => {
    resumeSending();
    const outcome = sendOnce(order({ pause: 300 }));
    endSession();
    expect(await outcome).toBeNull();
    await completeSignIn(server.signIn('10000002'));
    await sendOnce(order({ isTap: false, mayLeave: async () => false }));
    expect(told).not.toHaveBeenCalled();
    await completeSignIn(server.signIn());
    await vi.waitFor(() => expect(told).toHaveBeenCalledWith(dropped()));
    expect(ordersAtExchange()).toHaveLength(0);
  });

  describe('nobody else’s records say what has come of it', () => {
    /** Like a position that is closed: it isn't among those of others either. */
    const isGone = vi.fn(async () => currentSession().uid !== '10000001');
    const isToldAsUnknown = () =>
      vi.waitFor(() =>
        expect(told).toHaveBeenCalledWith(
          expect.objectContaining({ message: l10nTranslate('sending_unknownSetting') }),
        ),
      );

    test('where it is refused after its user has left', async () => {
      resumeSending();
      await begin('slow network', { milliseconds: 300, answers: [{ path: PATH, code: '5' }] });
      const outcome = sendOnce(order({ mayRepeat: true, find: foundBy(isGone) }));
      await vi.waitFor(() => expect(writtenDown()).toHaveLength(1));
      await completeSignIn(server.signIn('10000002'));
      expect(await outcome).toBeNull();
      hurry();
      await completeSignIn(server.signIn());
      await isToldAsUnknown();
    });

    test('where it was looked for since it was sent again', async () => {
      foundBy(isGone);
      const attempt = leftOpen({ kind: 'test', at: Date.now() });
      await writeDown(attempt);
      hurry();
      expect(await sendOnce(order())).toEqual({ kind: 'busy' });
      await vi.waitFor(() => expect(isGone).toHaveBeenCalled());
      await completeSignIn(server.signIn('10000002'));
      await new Promise((resolve) => setTimeout(resolve, 10_000));
      resumeSending();
      await completeSignIn(server.signIn());
      await isToldAsUnknown();
    });
  });

  test('a refused session doesn’t say whether this request has ended it', async () => {
    await begin('default', { answers: [{ path: PATH, code: '10002' }] });
    const tell = vi.fn();
    expect(await sendOnce(order({ endsSession: true, tell }))).toEqual({ kind: 'unknown' });
    expect(currentSession().uid).toBeNull();
    expect(tell).toHaveBeenCalledWith({ kind: 'unknown' });
  });

  test('on a slow line a change that ends its session leaves all the same', async () => {
    await begin('slow network', { milliseconds: 2100 });
    expect(await sendOnce(order({ endsSession: true }))).toMatchObject({ kind: 'placed' });
  });

  test('the next user hears nothing of what has ended the session before his', async () => {
    await begin('slow network', { milliseconds: 1000 });
    const tell = vi.fn();
    const outcome = sendOnce(order({ endsSession: true, tell }));
    await vi.waitFor(() => expect(writtenDown()).toHaveLength(1), 5000);
    await new Promise((resolve) => setTimeout(resolve, 100));
    await begin('default');
    await completeSignIn(server.signIn('10000002'));
    expect(await outcome).toBeNull();
    expect(tell).not.toHaveBeenCalled();
  });
});
