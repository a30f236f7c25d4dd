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
    getUrl: () => `${exchange.streamUrl}/spot/ws?compress=2`,
  });
});
afterEach(() => {
  stream.close();
  vi.restoreAllMocks();
});

const waitUntilConnected = () => vi.waitFor(() => expect(stream.connected.getState()).toBe(true));
const nextTurn = () => new Promise((resolve) => setTimeout(resolve, 5));

/** Collects the channels of all frames that a subscription receives. */
function listen(key: string) {
  const channels: unknown[] = [];
  const stop = stream.subscribe(key, (frame) => channels.push(frame.channel));
  return { channels, stop };
}

const sub = (channel: string) => JSON.stringify({ params: { channel }, event: 'sub' });
const unsub = (channel: string) => JSON.stringify({ params: { channel }, event: 'unsub' });

describe('subscriptions', () => {
  it('subscribes once for all listeners of a channel, and unsubscribes with the last one', async () => {
    const first = listen('market_btcusdt');
    const second = listen('market_btcusdt');
    await waitUntilConnected();
    first.stop();
    await nextTurn();
    expect(sent).toEqual([sub('market_btcusdt')]);
    second.stop();
    await nextTurn();
    expect(sent).toEqual([sub('market_btcusdt'), unsub('market_btcusdt')]);
  });

  it('keeps the subscription when one component replaces another', async () => {
    const before = listen('market_btcusdt');
    await waitUntilConnected();
    before.stop();
    const after = listen('market_btcusdt');
    await nextTurn();
    expect(sent).toEqual([sub('market_btcusdt')]);
    await vi.waitFor(() => expect(after.channels.length).toBeGreaterThan(0), 3000);
  });

  it('keeps the channels of a group that have other listeners', async () => {
    const group = listen('market_btcusdt, ,market_ethusdt');
    const single = listen('market_btcusdt');
    await waitUntilConnected();
    await vi.waitFor(() => {
      expect(new Set(group.channels)).toEqual(new Set(['market_btcusdt', 'market_ethusdt']));
      expect(new Set(single.channels)).toEqual(new Set(['market_btcusdt']));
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
    await waitUntilConnected();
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
    const { channels } = listen('market_btcusdt');
    await vi.waitFor(() => expect(channels.length).toBeGreaterThan(1), 4000);
    const failures = log.recent().filter(({ text }) => text.startsWith('[WS][DISPATCH][FAIL]'));
    expect(failures.at(-1)?.text).toMatch(/ch=market_btcusdt err=Error: cannot read it/);
  });

  it('ignores invalid frames', async () => {
    await begin('bad frames');
    const { channels } = listen('market_btcusdt');
    await vi.waitFor(() => expect(channels.length).toBeGreaterThan(2), 5000);
    expect(new Set(channels)).toEqual(new Set(['market_btcusdt']));
    expect(sent).toHaveLength(1);
  });

  it('renews all subscriptions after a lost connection', async () => {
    const { channels } = listen('market_btcusdt');
    const group = listen('market_ethusdt,market_solusdt');
    await waitUntilConnected();
    await begin('stream gap', { seconds: 1 });
    await vi.waitFor(() => expect(stream.connected.getState()).toBe(false));
    channels.length = group.channels.length = sent.length = 0;
    await vi.waitFor(
      () => expect(channels.length * group.channels.length).toBeGreaterThan(0),
      6000,
    );
    expect(sent).toEqual([sub('market_btcusdt'), sub('market_ethusdt,market_solusdt')]);
    expect(stream.hasOutage.getState()).toBe(false);
  });

  it('reports an outage if the connection is lost for more than five seconds', async () => {
    listen('market_btcusdt');
    await waitUntilConnected();
    await begin('stream gap', { seconds: 6 });
    await vi.waitFor(() => expect(stream.hasOutage.getState()).toBe(true), 6000);
    await vi.waitFor(() => expect(stream.hasOutage.getState()).toBe(false), 6000);
  });

  it('reports an outage if every connection closes right after it has opened', async () => {
    const stop = stream.connected.subscribe((isConnected) => {
      if (isConnected) void begin('stream gap', { seconds: 0 });
    });
    listen('market_btcusdt');
    await vi.waitFor(() => expect(stream.hasOutage.getState()).toBe(true), 8000);
    stop();
    await vi.waitFor(() => expect(stream.hasOutage.getState()).toBe(false), 6000);
  });
});
