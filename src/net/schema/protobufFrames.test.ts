import { create, type DescMessage, type MessageInitShape, toBinary } from '@bufbuild/protobuf';
import { afterAll, beforeAll, describe, expect, it } from 'vitest';
import { startTestExchange, type TestExchange } from '../../../sandbox/testing';
import { StreamManager } from '../streams/StreamManager';
import { installWebSocket } from '../streams/testing/installWebSocket';
import {
  DealSchema,
  DepthSchema,
  LeverageMsgSchema,
  MessageSchema,
  MqOrderSchema,
  PbBytesSchema,
  PositionSubSchema,
  PositionUserSchema,
  SpotOrderSchema,
} from './generated/stream_pb';
import { protobufDecoder } from './protobufFrames';
import type { StreamFrame } from './StreamFrame';

describe('market channels', () => {
  let exchange: TestExchange;

  beforeAll(async () => {
    installWebSocket();
    const now = Date.UTC(2026, 0, 5, 12, 30, 15, 250);
    exchange = await startTestExchange({ now: () => now });
  });
  afterAll(() => exchange.close());

  function firstFrame(market: string, channel: string, format: number): Promise<StreamFrame> {
    const getUrl = () => `${exchange.streamUrl}/${market}/ws?compress=${format}`;
    const stream = new StreamManager({ name: `format ${format}`, getUrl });
    return new Promise((resolve) => {
      stream.subscribe(channel, (frame) => {
        stream.close();
        resolve(frame);
      });
    });
  }

  it.each([
    ['spot', 'market_btcusdt'],
    ['futures', 'market_e_btcusdt'],
    ['futures', 'market_e_btcusdt_depth_1'],
    ['futures', 'market_usdt_roses'],
    ['spot', 'market_rise_24h_top10'],
    ['spot', 'config_symbol_count'],
  ])('returns the same frame in every format: %s %s', async (market, channel) => {
    const [text, gzip, binary] = await Promise.all(
      [0, 2, 4].map((format) => firstFrame(market, channel, format)),
    );
    expect(text).toMatchObject({ channel, tick: expect.anything() });
    expect(gzip).toEqual(text);
    expect(binary).toEqual(text);
  });
});

describe('binary frames', () => {
  const encode = <S extends DescMessage>(schema: S, fields: MessageInitShape<S>) =>
    toBinary(schema, create(schema, fields));

  const decode = (
    market: 'spot' | 'futures',
    envelope: MessageInitShape<typeof MessageSchema>,
  ): StreamFrame | null =>
    protobufDecoder(market)(new Uint8Array(encode(MessageSchema, envelope)).buffer);

  it('gives deals the time of their envelope, in seconds', () => {
    const deal = encode(DealSchema, { id: 99n, price: '1.5', side: 'buy', vol: '2' });
    const frame = decode('spot', {
      channel: 'market_btcusdt_deals',
      ts: '1767616215999999',
      tick: encode(PbBytesSchema, { data: [deal, new Uint8Array([255]), deal] }),
    });
    const read = { id: 1767616215, price: '1.5', side: 'buy', vol: '2' };
    expect(frame?.tick).toEqual([read, read]);
  });

  it('leaves out order book levels without a price or a quantity', () => {
    const asks = [{ v0: '2', v1: '1', v2: '7' }, { v1: '5', v2: '6' }, { v0: '3' }];
    const tick = encode(DepthSchema, { asks });
    const frame = decode('futures', { channel: 'market_e_btcusdt_depth_1', tick });
    expect(frame?.tick).toEqual({ asks: [['2', '1', '7']], bids: [] });
  });

  it('distinguishes a field that was sent as zero from one that was not sent', () => {
    const push = (fields: MessageInitShape<typeof PositionUserSchema>) =>
      decode('futures', { channel: 'position', tick: encode(PositionUserSchema, fields) })?.tick;
    expect(push({ side: '', contractConfig: {} })).toEqual({});
    expect(push({ accountNormal: 0, allPositionList: [{ id: 42n, positionVolume: 5 }] })).toEqual({
      accountNormal: 0,
      allPositionList: [{ id: '42', positionVolume: 5 }],
    });
  });

  it('reads the response to a subscription as a complete snapshot', () => {
    const tick = encode(PositionSubSchema, {
      contractConfigMap: { 7: { id: 7n }, 8: {} },
      sourcePositionMap: { USDT: { items: [{ id: 1n }] }, USDC: {} },
    });
    const envelope = { channel: 'position', eventResp: 'position' };
    expect(decode('futures', { ...envelope, tick })).toMatchObject({
      eventResp: 'position',
      tick: { contractConfigMap: { 7: { id: '7' } }, sourcePositionMap: { USDT: [{ id: '1' }] } },
    });
    // For an account without positions, the exchange sends no bytes at all.
    expect(decode('futures', envelope)?.tick).toEqual({});
  });

  it('reads the channel "order" in the format of each market', () => {
    const spot = encode(SpotOrderSchema, { done: { orderId: 7n, order: { id: '7' } } });
    const futures = encode(MqOrderSchema, { orderId: '9', orderList: [{ id: '9', price: 1.5 }] });
    expect(decode('spot', { channel: 'order', tick: spot })?.tick).toEqual({
      done: { orderId: '7', order: { id: '7' } },
    });
    expect(decode('futures', { channel: 'order', tick: futures })?.tick).toEqual({
      orderId: '9',
      orderList: [{ id: '9', price: 1.5 }],
    });
  });

  it('includes all numbers of a leverage change, even if they are zero', () => {
    const tick = encode(LeverageMsgSchema, { symbol: 'BTC-USDT', value: 20n, event: 1n });
    expect(decode('futures', { channel: 'leverage', tick })?.tick).toEqual({
      symbol: 'BTC-USDT',
      value: 20,
      event: 1,
      sellNowLevel: 0,
    });
  });

  it('ignores data that is not a frame, and frames with unreadable content', () => {
    const read = protobufDecoder('spot');
    expect(read('{"channel":"market_btcusdt"}')).toBeNull();
    expect(read(new Uint8Array([10, 200, 1, 2]).buffer)).toBeNull();
    expect(decode('spot', { channel: 'market_btcusdt', tick: new Uint8Array([255]) })).toBeNull();
  });
});
