import { afterEach, beforeEach, describe, expect, onTestFinished, test, vi } from 'vitest';
import { list, text } from '@/lib/read';
import { connectTo } from '@/net/http/testing/connectTo';
import { networkStatus } from '@/net/networkMonitor';
import { endSession } from '@/session/session';
import { signInTo } from '@/session/testing/signInTo';
import { startTestExchange, type TestExchange } from '../../../sandbox/testing';
import { type Action, sendOnce } from '.';

const PATH = '/spot/api/order/create';
const ORDER = { side: 'BUY', price: '60000', volume: '0.01', symbol: 'BTCUSDT', type: '1' };

let server: TestExchange;
/** Under a name of its own, each test begins without the taps of the one before. */
let key = '';

beforeEach(async ({ task }) => {
  for (const method of ['debug', 'warn', 'error'] as const) {
    vi.spyOn(console, method).mockImplementation(() => {});
  }
  key = task.name;
  server = await startTestExchange({ now: () => Date.now() });
  await connectTo(server);
  await signInTo(server);
});
afterEach(async () => {
  vi.useRealTimers();
  await server.close();
});

const begin = (name: string, options = {}) =>
  fetch(`${server.url}/sandbox/scenario`, {
    method: 'POST',
    headers: { 'content-type': 'application/json' },
    body: JSON.stringify({ name, ...options }),
  });

const ordersAtExchange = () => server.exchange().spotOrders.ordersOf('10000001');

/** As the exchange has them, without the way through its lists. */
const findOrders = async (since: number) =>
  ordersAtExchange()
    .filter(({ time }) => time >= since)
    .map(({ id }) => id);

const order = (fields: Partial<Action<string[]>> = {}): Action<string[]> => ({
  key,
  path: PATH,
  body: ORDER,
  read: list(text),
  find: findOrders,
  ...fields,
});

/** Runs timers as fast as they come, while the answers of the exchange take their own time. */
function hurry() {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] });
  const pump = setInterval(() => void vi.advanceTimersByTimeAsync(100), 2);
  onTestFinished(() => clearInterval(pump));
}

describe('however often it is tapped', () => {
  test('one request leaves, and the last tap of the burst counts', async () => {
    const tap = (volume: string) => sendOnce(order({ body: { ...ORDER, volume }, pause: 300 }));
    const outcomes = await Promise.all([tap('0.01'), tap('0.02'), tap('0.03')]);
    expect(outcomes).toEqual([null, null, { kind: 'placed', data: [expect.any(String)] }]);
    expect(ordersAtExchange().map(({ volume }) => String(volume))).toEqual(['0.03']);
  });

  test('taps that outlast a quick answer begin nothing new', async () => {
    const first = sendOnce(order());
    expect(await sendOnce(order())).toBeNull();
    expect(await first).toMatchObject({ kind: 'placed' });
    expect(await sendOnce(order())).toBeNull();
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
    sleep(late);
    vi.advanceTimersByTime(1000);
    expect(await outcome).toMatchObject({ kind });
    expect(ordersAtExchange()).toHaveLength(kind === 'placed' ? 1 : 0);
  });

  test('what was checked for too long before it could leave is dropped', async () => {
    vi.useFakeTimers({ toFake: ['Date'] });
    const mayLeave = async () => {
      sleep(2500);
      return true;
    };
    expect(await sendOnce(order({ mayLeave }))).toEqual({ kind: 'dropped' });
    expect(ordersAtExchange()).toHaveLength(0);
  });
});

describe('a lost answer', () => {
  test('the record is found, and isn’t taken for that of the next action', async () => {
    hurry();
    const onSearch = vi.fn();
    const send = (number: number) => sendOnce(order({ key: `${key} ${number}`, onSearch }));
    expect(await send(1)).toMatchObject({ kind: 'placed' });
    await begin('lost answers', { path: PATH });
    expect(await send(2)).toEqual({ kind: 'placed', data: null });
    expect(onSearch).toHaveBeenCalledOnce();
    expect(ordersAtExchange()).toHaveLength(2);

    await begin('default', { answers: [{ path: PATH, status: 502 }] });
    expect(await send(3)).toEqual({ kind: 'unknown' });
    expect(ordersAtExchange()).toHaveLength(2);
  });

  test('a gateway gives up, the exchange takes it much later: one order, never a second', async () => {
    hurry();
    await begin('slow gateway', { path: PATH, seconds: 40 });
    expect(await sendOnce(order())).toEqual({ kind: 'placed', data: null });
    expect(ordersAtExchange()).toHaveLength(1);
  });

  test('a change that is looked up is done as soon as its record says so', async () => {
    hurry();
    await begin('lost answers', { path: PATH });
    const find = vi.fn(async () => find.mock.calls.length === 3);
    expect(await sendOnce(order({ find }))).toEqual({ kind: 'placed', data: null });
  });

  test('who has left the account hears nothing of it', async () => {
    await begin('lost answers', { path: PATH });
    const outcome = sendOnce(order({ onSearch: endSession, find: async () => false }));
    expect(await outcome).toBeNull();
  });
});

describe('a clear no is told at once', () => {
  const neverAsked = () => Promise.reject(new Error('nothing to look for'));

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
});
