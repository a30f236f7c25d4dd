/*
 * Tests the shared stream objects against local exchanges, over real sockets. The streams live as
 * long as the module, so each test has to close what it opened, or its listeners and connections
 * would reach into the next one. The token comes from a replaced session port, and the address
 * from the installed configuration, which is reset before each test.
 */
import { afterAll, afterEach, beforeAll, beforeEach, describe, expect, it, vi } from 'vitest';
import { buildSettings, createAppConfig, installConfig, replaceConfig } from '@/platform/config';
import { startSandbox } from '../../../sandbox/server';
import { startTestExchange, type TestExchange } from '../../../sandbox/testing';
import { provideSession, sessionPort } from '../http/ports';
import {
  futuresPrivateStream,
  openPrivateStreams,
  type StreamFrame,
  type StreamManager,
  spotPrivateStream,
  spotPublicStream,
} from '.';
import { installWebSocket } from './testing/installWebSocket';

const configFor = (port: number) =>
  createAppConfig({ ...buildSettings, env: 'qa', qaDomain: `localhost:${port}` });

let exchange: TestExchange;

beforeAll(async () => {
  installWebSocket();
  exchange = await startTestExchange();
});
afterAll(() => exchange.close());
beforeEach(() => installConfig(configFor(exchange.port)));

describe('public streams', () => {
  it('reconnect with all subscriptions after a switch to another domain', async () => {
    const other = await startTestExchange();
    const onFrame = vi.fn();
    const stop = spotPublicStream.subscribe('market_btcusdt', onFrame);
    await vi.waitFor(() => expect(onFrame).toHaveBeenCalled());

    replaceConfig(configFor(other.port));
    await vi.waitFor(() => expect(other.exchange().streams.state()).toMatchObject({ sockets: 1 }));
    // Forgets the frames of the first exchange, so that the next check needs a frame that arrives
    // after the switch.
    onFrame.mockClear();
    await vi.waitFor(() => expect(onFrame).toHaveBeenCalled());
    expect(exchange.exchange().streams.state()).toMatchObject({ sockets: 0 });

    // Only schedules the removal of the subscription. `close` then clears the subscriptions at
    // once, and the scheduled call finds nothing left to do.
    stop();
    spotPublicStream.close();
    await other.close();
  });

  it('connect as soon as the exchange is running', async () => {
    // Starting and closing an exchange yields a port on which nothing listens, so the stream can't
    // connect until the restart below uses the same port.
    const { port, close } = await startTestExchange();
    await close();
    installConfig(configFor(port));
    const onFrame = vi.fn();
    spotPublicStream.subscribe('market_btcusdt', onFrame);
    const restarted = await startSandbox(port, null);
    await vi.waitFor(() => expect(onFrame).toHaveBeenCalled(), 5000);
    spotPublicStream.close();
    await restarted.close();
  }, 10_000);
});

describe('private streams', () => {
  const originalPort = sessionPort();
  const setToken = (token: string | null) =>
    provideSession({ ...originalPort, current: () => ({ ...originalPort.current(), token }) });
  const push = (uid: string, orderId: string) =>
    exchange
      .exchange()
      .streams.push(uid, 'futures', 'order', { json: { orderId }, binary: () => new Uint8Array() });
  const subscribe = (stream: StreamManager, channel: string) => {
    const onFrame = vi.fn<(frame: StreamFrame) => void>();
    stream.subscribe(channel, onFrame);
    return onFrame;
  };

  // The token has to go first. `openPrivateStreams` then opens nothing new, and the function it
  // returns still closes both streams and drops their listeners.
  afterEach(() => {
    setToken(null);
    openPrivateStreams()();
  });

  it('open only for the account that is signed in', async () => {
    // Without a token no connection is opened, but the subscription is stored. It is sent once a
    // later `open` leads to a connection.
    const onFrame = subscribe(spotPrivateStream, 'order');
    openPrivateStreams();
    expect(exchange.exchange().streams.state()).toMatchObject({ sockets: 0 });

    setToken(exchange.signIn());
    openPrivateStreams();
    await vi.waitFor(() => expect(onFrame).toHaveBeenCalled());
    expect(onFrame.mock.lastCall?.[0]).toMatchObject({ channel: 'order', eventResp: 'order' });
  });

  it("accept tokens with any characters, including those that a browser can't send", async () => {
    // The characters `/`, `:` and `=` can't occur in the name of a sub-protocol, so
    // `tokenProtocol` encodes this token as `raduvazaToken64.YS9iK2M6ZD09`.
    const token = 'a/b+c:d==';
    exchange.exchange().accounts.signIn('10000001', token);
    setToken(token);
    openPrivateStreams();
    const onFrame = subscribe(spotPrivateStream, 'order');
    await vi.waitFor(() => expect(onFrame).toHaveBeenCalled());
    expect(onFrame.mock.lastCall?.[0]).toMatchObject({ eventResp: 'order', tick: { count: 0 } });
  });

  it('deliver no data of one account to the next', async () => {
    setToken(exchange.signIn('10000001'));
    const close = openPrivateStreams();
    const first = subscribe(futuresPrivateStream, 'order');
    await vi.waitFor(() => expect(first).toHaveBeenCalledOnce());

    close();
    setToken(exchange.signIn('10000002'));
    openPrivateStreams();
    const second = subscribe(futuresPrivateStream, 'order');
    await vi.waitFor(() => expect(second).toHaveBeenCalledOnce());
    // The order matters: if the first account's frame leaked, it would normally arrive before the
    // other one and be the second call, and the check of the last call would fail.
    push('10000001', 'of the first');
    push('10000002', 'of the second');
    await vi.waitFor(() => expect(second).toHaveBeenCalledTimes(2));
    expect(second.mock.lastCall?.[0]).toMatchObject({ tick: { orderId: 'of the second' } });
    expect(first).toHaveBeenCalledOnce();
  });
});
