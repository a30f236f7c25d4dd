import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { createAppConfig, installConfig, replaceConfig } from '@/platform/config';
import { provideFailover } from '../http/ports';
import { StreamConnection } from './StreamConnection';

/** Socket that sends nothing unless the test says so, apart from responses to pings. */
class SilentSocket {
  constructor() {
    sockets.push(this);
  }
  onopen = () => {};
  onmessage = (_: { data: string }) => {};
  onclose = (_: { code: number; reason: string }) => {};
  readonly close = vi.fn();
  readonly send = vi.fn((text: string) => {
    if (this.respondsToPings) this.onmessage({ data: text.replace('ping', 'pong') });
  });
  respondsToPings = true;
}

const page = Object.assign(new EventTarget(), { hidden: false });
const reportFailure = vi.fn();
const owner = { token: () => '', onConnected: vi.fn(), onFrame: vi.fn() };
let host = 'ws.one.test';
let sockets: SilentSocket[];
let connection: StreamConnection;

const wait = (ms: number) => vi.advanceTimersByTimeAsync(ms);
const latest = () => sockets.at(-1) as SilentSocket;

beforeEach(async () => {
  vi.useFakeTimers();
  vi.stubGlobal('document', page);
  vi.spyOn(console, 'error').mockImplementation(() => {});
  sockets = [];
  reportFailure.mockClear();
  host = 'ws.one.test';
  installConfig(createAppConfig());
  provideFailover({ reportFailure });
  vi.stubGlobal('WebSocket', SilentSocket);
  connection = new StreamConnection('TestWs', () => `wss://${host}/spot/ws`, owner);
  await wait(0);
});
afterEach(() => {
  connection.close();
  vi.useRealTimers();
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

it('keeps a socket that responds to pings, and replaces one that stops responding', async () => {
  latest().onopen();
  await wait(35_000);
  expect(sockets).toHaveLength(1);
  expect(latest().send).toHaveBeenCalledTimes(3);
  expect(owner.onFrame).not.toHaveBeenCalled();

  latest().respondsToPings = false;
  await wait(5_000 + 2_999);
  expect(sockets).toHaveLength(1);
  await wait(1);
  expect(sockets).toHaveLength(2);
  expect(sockets[0]?.close).toHaveBeenCalled();
});

it("reports a host that doesn't respond in time, and tries again every two seconds", async () => {
  await wait(7_999);
  expect(reportFailure).not.toHaveBeenCalled();
  await wait(1);
  expect(reportFailure).toHaveBeenCalledWith('wss://ws.one.test/spot/ws');
  await wait(2_000);
  expect(sockets).toHaveLength(2);
  latest().onclose({ code: 1006, reason: '' });
  expect(reportFailure).toHaveBeenCalledTimes(2);
  await wait(2_000);
  expect(sockets).toHaveLength(3);
});

it('opens only one new connection for several reconnects in a row, unless the URL has changed', async () => {
  latest().onopen();
  connection.reconnect();
  await wait(0);
  latest().onopen();
  await wait(799);
  connection.reconnect();
  expect(sockets).toHaveLength(2);
  host = 'ws.two.test';
  replaceConfig(createAppConfig());
  await wait(0);
  expect(sockets).toHaveLength(3);
  await wait(800);
  latest().onopen();
  connection.reconnect();
  await wait(0);
  expect(sockets).toHaveLength(4);
});

it('checks its socket as soon as the app returns to the foreground', async () => {
  const sleep = (ms: number) => {
    page.hidden = true;
    page.dispatchEvent(new Event('visibilitychange'));
    vi.setSystemTime(Date.now() + ms);
    // Sent before the phone fell asleep, but read before the app notices that it was asleep.
    latest().onmessage?.({ data: '{"channel":"market_btcusdt"}' });
    page.hidden = false;
    page.dispatchEvent(new Event('visibilitychange'));
    return wait(0);
  };
  latest().onopen();
  await sleep(9_000);
  expect(sockets).toHaveLength(1);
  await sleep(60_000);
  expect(sockets).toHaveLength(2);

  latest().onclose({ code: 1006, reason: '' });
  await sleep(0);
  expect(sockets).toHaveLength(3);

  // The phone's clock was set back.
  latest().onopen();
  await sleep(-3_600_000);
  expect(sockets).toHaveLength(4);
});

it('does nothing after it was closed', async () => {
  latest().onopen();
  connection.close();
  connection.reconnect();
  connection.send('{}');
  replaceConfig(createAppConfig());
  await wait(60_000);
  expect(sockets).toHaveLength(1);
  expect(owner.onConnected).toHaveBeenLastCalledWith(false);
});
