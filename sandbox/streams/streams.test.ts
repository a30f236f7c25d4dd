/*
 * Tests the streams from the outside, with real WebSocket clients against one exchange that is
 * started once for all tests. The helper `open` collects decoded JSON frames, and the tests wait
 * for expected ones by polling. Binary frames have a helper of their own. Some tests also read the
 * server's state or push messages directly through `test.exchange()`. Sockets are closed before
 * each test, because the exchange and its open channels are shared.
 */
import { once } from 'node:events';
import { connect } from 'node:net';
import { gunzipSync } from 'node:zlib';
import { fromBinary } from '@bufbuild/protobuf';
import { afterAll, beforeAll, beforeEach, describe, expect, it } from 'vitest';
import WebSocket from 'ws';
import {
  DealSchema,
  MarketTickerSchema,
  MessageSchema,
  PbBytesSchema,
  SpotOrderSchema,
} from '@/net/schema/generated/stream_pb';
import { startTestExchange, type TestExchange } from '../testing';
import { messagePayload } from './payload';

let test: TestExchange;
const opened: WebSocket[] = [];

beforeAll(async () => {
  test = await startTestExchange();
});
afterAll(() => test.close());
beforeEach(() => {
  // `splice(0)` empties the list while returning its sockets, so none is terminated twice. Tests
  // that count sockets or channels depend on this.
  for (const socket of opened.splice(0)) socket.terminate();
});

type Frame = Record<string, unknown>;

/** Opens a stream and collects its frames. `next` waits for a certain frame. */
async function open(path: string, protocols?: string[], headers?: Record<string, string>) {
  const socket = new WebSocket(test.streamUrl + path, protocols, { headers });
  // Registered before the connection is open, so a socket whose test fails while waiting is still
  // closed before the next one.
  opened.push(socket);
  const frames: Frame[] = [];
  socket.on('message', (data: Buffer, isBinary) => {
    // Binary frames are taken for gzip here. This suits `compress=2` and plain JSON, but not the
    // protobuf format.
    frames.push(JSON.parse(String(isBinary ? gunzipSync(data) : data)));
  });
  await once(socket, 'open');
  return {
    socket,
    frames,
    send: (request: unknown) => socket.send(JSON.stringify(request)),
    sub: (channel: string, params = {}) =>
      socket.send(JSON.stringify({ params: { channel, ...params }, event: 'sub' })),
    // Searches all frames received so far, so a frame that arrived before the call counts as well.
    // Only the given fields have to match.
    next: (expected: Frame) =>
      expect
        .poll(() => frames, { timeout: 3000 })
        .toContainEqual(expect.objectContaining(expected)),
  };
}

describe('subscriptions', () => {
  it('receive the current state, then updates, and close the channel with the last subscriber', async () => {
    const stream = await open('/spot/ws?compress=2');
    // The space after the comma is deliberate: names in a list are trimmed before they are looked
    // up.
    stream.sub('market_btcusdt, market_ethusdt');
    await stream.next({ channel: 'market_btcusdt', eventResp: 'market_btcusdt' });
    await stream.next({ channel: 'market_ethusdt', eventResp: 'market_ethusdt' });
    // The answer to a subscription carries `eventResp`, and later updates don't. Waiting for a
    // frame without it proves that updates arrive.
    const isPush = (frame: Frame) => frame.channel === 'market_ethusdt' && !frame.eventResp;
    await expect.poll(() => stream.frames.some(isPush), { timeout: 3000 }).toBe(true);

    stream.send({ event: 'unsub', params: { channel: 'market_btcusdt' } });
    const state = () => test.exchange().streams.state().channels;
    // The number is the count of subscribers. Polling is needed because the server handles the
    // request some time after it was sent.
    await expect.poll(state).toEqual({ 'spot market_ethusdt': 1 });
    stream.socket.close();
    await expect.poll(state).toEqual({});
  });

  // One channel for each kind of feed that the other tests don't open, with both markets
  // represented. The depth step of 10 for contracts also takes the path that joins two books.
  it.each([
    ['/spot/ws', 'market_usdt_roses'],
    ['/futures/ws', 'market_all_roses'],
    ['/spot/ws', 'market_btcusdt_depth_0.01'],
    ['/futures/ws', 'market_e_btcusdt_depth_10'],
    ['/spot/ws', 'market_btcusdt_kline_1month'],
    ['/futures/ws', 'market_e_ethusdt_mark_kline_15min'],
    ['/futures/ws', 'market_rise_24h_top10'],
    ['/spot/ws', 'config_symbol_count'],
  ])('%s has the channel %s', async (path, channel) => {
    const stream = await open(path);
    stream.sub(channel);
    await stream.next({ channel, tick: expect.anything(), ts: expect.any(String) });
  });

  // Code 10001 stands for requests that can't be parsed, and 10004 for well-formed ones whose
  // channel doesn't exist.
  it.each([
    ['a message that is not JSON', 'hello', '10001'],
    ['a message without a channel', '{"event":"sub","params":{}}', '10001'],
    ['an unknown symbol', '{"event":"sub","params":{"channel":"market_nonsense"}}', '10004'],
    [
      'a symbol of another market',
      '{"event":"sub","params":{"channel":"market_e_btcusdt"}}',
      '10004',
    ],
    [
      'a price step that the symbol does not have',
      '{"event":"sub","params":{"channel":"market_btcusdt_depth_7"}}',
      '10004',
    ],
  ])('are refused for %s', async (_case, text, code) => {
    const stream = await open('/spot/ws');
    // Sent as it is, because `stream.send` would turn `hello` into a valid JSON string.
    stream.socket.send(text);
    await stream.next({ event: 'error', code });
  });

  it('of two clients to the same channel receive each deal exactly once', async () => {
    const first = await open('/spot/ws');
    first.sub('market_btcusdt_deals', { top: 3 });
    await first.next({ eventResp: 'market_btcusdt_deals' });
    // The first frame is the snapshot, so its length has to equal the requested `top`.
    expect(first.frames[0]?.tick).toHaveLength(3);
    const second = await open('/spot/ws');
    second.sub('market_btcusdt_deals', { top: 1 });
    // Waits for the snapshot and at least two updates, so that the comparison spans more than one
    // push.
    await expect.poll(() => second.frames.length, { timeout: 4000 }).toBeGreaterThan(2);

    // Skips the snapshot, which differs between the clients. Turning around the list within each
    // frame lets lists that start with the newest deal join into one sequence of rising time.
    const pushed = ({ frames }: { frames: Frame[] }) =>
      frames.slice(1).flatMap((frame) => (frame.tick as Frame[]).toReversed());
    // Without the outer brackets, the later client's deals can be found as a piece of the earlier
    // client's text. A deal that one of them missed or got twice within that piece breaks the
    // match.
    const later = JSON.stringify(pushed(second)).slice(1, -1);
    expect(JSON.stringify(pushed(first))).toContain(later);
  });

  it('open no channel for a ping', async () => {
    const stream = await open('/futures/ws?compress=2');
    stream.send({ ping: 1700000000123 });
    await stream.next({ pong: 1700000000123 });
    // The exact count of one socket holds only because the sockets of earlier tests have been
    // terminated.
    expect(test.exchange().streams.state()).toEqual({ sockets: 1, channels: {} });
  });
});

it('survives clients that disconnect while they are being refused', async () => {
  const headers = ['host: x', 'connection: upgrade', 'upgrade: websocket'];
  // Repeated because the reset has to hit the short moment in which the server writes its refusal,
  // and a single attempt could miss it.
  for (let attempt = 0; attempt < 50; attempt++) {
    const client = connect(test.port, '127.0.0.1');
    // The path matches neither market, so the server answers 404. The callback resets the
    // connection as soon as the request is written, without waiting for that answer.
    client.write(`GET /nowhere HTTP/1.1\r\n${headers.join('\r\n')}\r\n\r\n`, () =>
      client.resetAndDestroy(),
    );
    await once(client, 'close');
  }
  // The exchange runs on through all attempts, so a successful connection shows that it survived.
  await open('/spot/ws');
});

describe('the binary format', () => {
  // Uses a socket of its own, as `open` would try to parse protobuf data as gzipped JSON. It
  // returns the decoded envelope, whose `tick` is still encoded.
  async function receiveFirstMessage(path: string, channel: string) {
    const socket = new WebSocket(`${test.streamUrl + path}?compress=4`);
    opened.push(socket);
    await once(socket, 'open');
    socket.send(JSON.stringify({ event: 'sub', params: { channel } }));
    const [data] = await once(socket, 'message');
    const envelope = fromBinary(MessageSchema, data);
    expect(envelope.channel).toBe(channel);
    return envelope;
  }

  it('encodes a ticker as a single message', async () => {
    const { tick, ts } = await receiveFirstMessage('/futures/ws', 'market_e_btcusdt');
    // The names `signPrice` and `rose24h` exist only in the binary form, so this also checks the
    // conversion from the JSON names.
    expect(fromBinary(MarketTickerSchema, tick)).toMatchObject({
      symbol: 'E_BTCUSDT',
      signPrice: expect.stringMatching(/^\d+\.\d\d$/),
      rose24h: expect.stringMatching(/^-?\d+\.\d\d$/),
    });
    expect(Math.abs(Date.parse(ts) - Date.now())).toBeLessThan(2000);
  });

  it('encodes deals as a list, with the time in microseconds', async () => {
    const { tick, ts } = await receiveFirstMessage('/spot/ws', 'market_btcusdt_deals');
    // Lists are encoded twice: the outer message holds one byte array per deal, and each of them
    // is decoded separately.
    const deals = fromBinary(PbBytesSchema, tick).data.map((data) => fromBinary(DealSchema, data));
    // The request has no `top`, so the default of 100 entries applies.
    expect(deals).toHaveLength(100);
    expect(Number(deals[0]?.price)).toBeGreaterThan(0);
    // Dividing by 1000 turns microseconds into the milliseconds of `Date.now()`.
    expect(Math.abs(Number(ts) / 1000 - Date.now())).toBeLessThan(2000);
  });
});

describe('private channels', () => {
  const DEMO = '10000001';
  const SECOND = '10000002';
  // The ID marks each push, so the assertions can tell which ones arrived.
  const done = (id: string) => messagePayload(SpotOrderSchema, { done: { orderId: id } });

  it('need a valid token, in the header or as a sub-protocol', async () => {
    const token = test.signIn();
    // The server looks for the name in lower case, which works because Node.js converts the names
    // of incoming headers.
    const byHeader = await open('/spot/ws', undefined, { raduvazaToken: token });
    const byProtocol = await open('/spot/ws', ['tembix', `raduvazaToken.${token}`]);
    // The server has to answer with the plain protocol, not with the one that carries the token.
    expect(byProtocol.socket.protocol).toBe('tembix');
    const guest = await open('/spot/ws', ['tembix'], { raduvazaToken: '' });
    const stranger = await open('/spot/ws', undefined, { raduvazaToken: 'made-up' });
    for (const stream of [byHeader, byProtocol, guest, stranger]) stream.sub('order');
    await byHeader.next({ eventResp: 'order', tick: { count: 0, orderList: [] } });
    await byProtocol.next({ eventResp: 'order' });
    await guest.next({ event: 'error', code: '10002' });
    await stranger.next({ event: 'error', code: '10002' });
  });

  it('send an account only its own data, and nothing after its token has expired', async () => {
    const [mine, other] = await Promise.all(
      [DEMO, SECOND].map((uid) => open('/spot/ws', undefined, { raduvazaToken: test.signIn(uid) })),
    );
    for (const stream of [mine, other]) {
      stream?.sub('order');
      await stream?.next({ eventResp: 'order' });
    }
    const { streams, accounts } = test.exchange();
    streams.push(DEMO, 'spot', 'order', done('1'));
    // Has the same account and channel name as the first push, but belongs to the other market, so
    // the spot stream mustn't receive it.
    streams.push(DEMO, 'futures', 'order', done('2'));
    // Ends the session while the socket stays open and subscribed. Push 3 therefore tests that the
    // session is checked when sending, not only when subscribing.
    accounts.endSessions(DEMO);
    streams.push(DEMO, 'spot', 'order', done('3'));
    streams.push(SECOND, 'spot', 'order', done('4'));
    // Push 4 is made last, so waiting for it gives unwanted earlier pushes time to arrive before
    // the frames are counted.
    await other?.next({ channel: 'order', tick: { done: { orderId: '4' } } });
    const pushes = (frames: Frame[] = []) => frames.filter((frame) => !frame.eventResp);
    expect(pushes(mine?.frames)).toMatchObject([{ tick: { done: { orderId: '1' } } }]);
    expect(pushes(other?.frames)).toHaveLength(1);
  });
});
