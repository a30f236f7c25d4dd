/*
 * Checks over a real socket that trading and changing settings send the expected messages on the
 * private futures channels. The scenario runs once with JSON frames and once with binary ones
 * against a shared server, so each run starts with a reset. A listener collects the messages by
 * channel, and the test acts through requests and price changes, then polls the collected messages
 * because they arrive asynchronously.
 */
import { once } from 'node:events';
import { afterAll, expect, test } from 'vitest';
import WebSocket from 'ws';
import { protobufDecoder } from '@/net/schema/protobufFrames';
import type { StreamFrame } from '@/net/schema/StreamFrame';
import { startFuturesTestExchange } from './testing';

const testExchange = await startFuturesTestExchange();
afterAll(() => testExchange.server.close());

const CHANNELS = ['order', 'order_trigger', 'position', 'leverage'];

/**
 * Connects a device of the first demo account and subscribes it to all futures channels. Returns
 * the received messages by channel.
 */
async function subscribeToChannels(
  compression: number,
  decode: (data: Buffer) => StreamFrame | null,
) {
  const socket = new WebSocket(
    `${testExchange.server.streamUrl}/futures/ws?compress=${compression}`,
    {
      headers: { raduvazaToken: testExchange.server.signIn() },
    },
  );
  const ticks: Record<string, unknown[]> = {};
  // Registered before the socket opens, so the first messages can't be missed. Frames without a
  // channel are ignored.
  socket.on('message', (data: Buffer) => {
    const frame = decode(data);
    if (!frame?.channel) return;
    const channel = String(frame.channel);
    ticks[channel] = [...(ticks[channel] ?? []), frame.tick];
  });
  await once(socket, 'open');
  socket.send(JSON.stringify({ event: 'sub', params: { channel: CHANNELS.join(',') } }));
  // `leverage` is silent until a setting changes.
  await expect.poll(() => Object.keys(ticks).length).toBe(3);
  return ticks;
}

test.each([
  ['JSON', 0, (data: Buffer) => JSON.parse(String(data))],
  ['binary', 4, (data: Buffer) => protobufDecoder('futures')(new Uint8Array(data).buffer)],
])('sends every change in %s frames', async (_form, compression, decode) => {
  testExchange.reset();
  testExchange.setPrice(60_000);
  const ticks = await subscribeToChannels(compression, decode);
  const expectLastTick = (channel: string, change: object) =>
    expect.poll(() => ticks[channel]?.at(-1)).toMatchObject(change);

  // The buy limit of 59,900 is below the price of 60,000, so the order stays open until the price
  // drops to 59,890. Only then does its stop loss appear as a waiting sell trigger.
  await testExchange.placeOrder({
    price: 59_900,
    volume: '90',
    isOto: true,
    stopLossTrigger: '59000',
  });
  await expectLastTick('order', {
    orderList: [{ contractId: expect.anything(), side: 'BUY', status: 1 }],
  });
  testExchange.setPrice(59_890);
  await expectLastTick('order_trigger', { trigOrderList: [{ triggerType: 1, side: 'SELL' }] });
  // Searches all messages instead of the last one, because a message with just liquidation prices
  // can follow on the same channel.
  await expect
    .poll(() => ticks.position)
    .toContainEqual(
      expect.objectContaining({
        contractConfig: expect.objectContaining({ marginCoin: 'USDT', marginRate: 1 }),
        allPositionList: [
          expect.objectContaining({ orderSide: 'BUY', contractOtherName: 'BTCUSDT' }),
        ],
      }),
    );
  // At 62,000 this order isn't filled, but it reserves 40 of the 90 contracts, which leaves 50
  // that can be closed.
  await testExchange.placeOrder({ open: 'CLOSE', side: 'SELL', price: 62_000, volume: '40' });
  await expect
    .poll(() => ticks.position?.at(-1))
    // Binary frames contain numbers, JSON frames texts.
    .toHaveProperty('allPositionList.0.canCloseVolume', compression ? 50 : '50');
  await testExchange.request('order/close_all_position');
  await expectLastTick('position', {
    side: 'BUY',
    contractConfig: { contractOtherName: 'BTCUSDT' },
  });
  // The closed position was the last one, so the message names the side and has no list.
  expect(ticks.position?.at(-1)).not.toHaveProperty('allPositionList');
  await testExchange.request('user/level_edit', {
    contractId: 1,
    nowLevel: '25',
    sellLeverage: '30',
  });
  await expectLastTick('leverage', { symbol: 'BTCUSDT', event: 2, value: 25, sellNowLevel: 30 });
});
