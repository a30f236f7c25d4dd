import { afterAll, afterEach, beforeAll, beforeEach, describe, expect, it, vi } from 'vitest';
import { log } from '@/platform/log';
import { startTestExchange, type TestExchange } from '../../../sandbox/testing';
import { StreamManager } from './StreamManager';
import { installWebSocket } from './testing/installWebSocket';

let exchange: TestExchange;
let stream: StreamManager;
let sent: string[];

beforeAll(async () => {
  installWebSocket();
  exchange = await startTestExchange();
});
afterAll(() => exchange.close());

beforeEach(async () => {
  exchange.reset();
  sent = [];
  const { send } = WebSocket.prototype;
  vi.spyOn(WebSocket.prototype, 'send').mockImplementation(function (this: WebSocket, text) {
    sent.push(String(text));
    send.call(this, text);
  });
  stream = new StreamManager({
    name: 'TestWs',
    address: () => `${exchange.streamUrl}/spot/ws?compress=2`,
  });
});
afterEach(() => {
  stream.close();
  vi.restoreAllMocks();
});

const connected = () => vi.waitFor(() => expect(stream.connected.getState()).toBe(true));
const nextTurn = () => new Promise((resolve) => setTimeout(resolve, 5));

/** Collects the channels of all frames that a subscription receives. */
function listen(key: string) {
  const heard: unknown[] = [];
  const stop = stream.subscribe(key, (frame) => heard.push(frame.channel));
  return { heard, stop };
}

const sub = (channel: string) => JSON.stringify({ params: { channel }, event: 'sub' });
const unsub = (channel: string) => JSON.stringify({ params: { channel }, event: 'unsub' });

describe('subscriptions', () => {
  it('subscribes once for all listeners of a channel, and unsubscribes with the last one', async () => {
    const first = listen('market_btcusdt');
    const second = listen('market_btcusdt');
    await connected();
    first.stop();
    await nextTurn();
    expect(sent).toEqual([sub('market_btcusdt')]);
    second.stop();
    await nextTurn();
    expect(sent).toEqual([sub('market_btcusdt'), unsub('market_btcusdt')]);
  });

  it('keeps the subscription when one component replaces another', async () => {
    const before = listen('market_btcusdt');
    await connected();
    before.stop();
    const after = listen('market_btcusdt');
    await nextTurn();
    expect(sent).toEqual([sub('market_btcusdt')]);
    await vi.waitFor(() => expect(after.heard.length).toBeGreaterThan(0), 3000);
  });

  it('keeps the channels of a group that have other listeners', async () => {
    const group = listen('market_btcusdt, ,market_ethusdt');
    const single = listen('market_btcusdt');
    await connected();
    await vi.waitFor(() => {
      expect(new Set(group.heard)).toEqual(new Set(['market_btcusdt', 'market_ethusdt']));
      expect(new Set(single.heard)).toEqual(new Set(['market_btcusdt']));
    });
    group.stop();
    await nextTurn();
    expect(sent.at(-1)).toBe(unsub('market_ethusdt'));
    single.stop();
    await nextTurn();
    expect(sent.at(-1)).toBe(unsub('market_btcusdt'));
  });

  it('requests the latest hundred deals', async () => {
    listen('market_btcusdt_deals');
    await connected();
    expect(JSON.parse(sent[0] ?? '')).toEqual({
      params: { channel: 'market_btcusdt_deals', top: 100 },
      event: 'sub',
    });
  });
});

describe('failures', () => {
  const begin = (name: string, options = {}) =>
    fetch(`${exchange.url}/sandbox/scenario`, {
      method: 'POST',
      headers: { 'content-type': 'application/json' },
      body: JSON.stringify({ name, ...options }),
    });

  it('delivers frames to all other listeners if one of them throws', async () => {
    stream.subscribe('market_btcusdt', () => {
      throw new Error('cannot read it');
    });
    const { heard } = listen('market_btcusdt');
    await vi.waitFor(() => expect(heard.length).toBeGreaterThan(1), 4000);
    const failures = log.recent().filter(({ text }) => text.startsWith('[WS][DISPATCH][FAIL]'));
    expect(failures.at(-1)?.text).toMatch(/ch=market_btcusdt err=Error: cannot read it/);
  });

  it('ignores invalid frames', async () => {
    await begin('bad frames');
    const { heard } = listen('market_btcusdt');
    await vi.waitFor(() => expect(heard.length).toBeGreaterThan(2), 5000);
    expect(new Set(heard)).toEqual(new Set(['market_btcusdt']));
    expect(sent).toHaveLength(1);
  });

  it('renews all subscriptions after a lost connection', async () => {
    const { heard } = listen('market_btcusdt');
    const group = listen('market_ethusdt,market_solusdt');
    await connected();
    await begin('stream gap', { seconds: 1 });
    await vi.waitFor(() => expect(stream.connected.getState()).toBe(false));
    heard.length = group.heard.length = sent.length = 0;
    await vi.waitFor(() => expect(heard.length * group.heard.length).toBeGreaterThan(0), 6000);
    expect(sent).toEqual([sub('market_btcusdt'), sub('market_ethusdt,market_solusdt')]);
    expect(stream.silent.getState()).toBe(false);
  });

  it('counts as silent while the connection is lost for long', async () => {
    listen('market_btcusdt');
    await connected();
    await begin('stream gap', { seconds: 6 });
    await vi.waitFor(() => expect(stream.silent.getState()).toBe(true), 6000);
    await vi.waitFor(() => expect(stream.silent.getState()).toBe(false), 6000);
  });

  it('counts as silent if every connection closes right after it has opened', async () => {
    const stop = stream.connected.subscribe((isThere) => {
      if (isThere) void begin('stream gap', { seconds: 0 });
    });
    listen('market_btcusdt');
    await vi.waitFor(() => expect(stream.silent.getState()).toBe(true), 8000);
    stop();
    await vi.waitFor(() => expect(stream.silent.getState()).toBe(false), 6000);
  });
});
