/*
 * Builds and sends the messages of the private futures channels. A subscriber first gets a
 * snapshot, which futuresChannels defines for each channel, and later the output of the push
 * functions, which other code calls after a change. Both paths share the same record builders, so
 * an order or position looks alike in either. messagePayload() pairs each record with its schema,
 * and send() passes the result to the account's streams. The one piece of state is the memory of
 * liquidation prices already sent.
 */
import type { JsonObject } from '@bufbuild/protobuf';
import type { Side } from '@/lib/futures';
import {
  FutureApiOrderListSchema,
  FutureApiTriggerListSchema,
  LeverageMsgSchema,
  MqOrderSchema,
  PositionSubSchema,
  PositionUserSchema,
} from '@/net/schema/generated/stream_pb';
import type { Instrument } from '../../markets/Instrument';
import { messagePayload, type Payload } from '../../streams/payload';
import type { PrivateChannel } from '../Feature';
import { contractId } from '../markets/futuresInfo';
import { type FuturesAccount, futuresAccountOf } from './FuturesAccount';
import { orderRecord } from './orders/orderRecord';
import { triggerRecord } from './orders/triggerRecord';
import { contractConfig, positionRecord, sourcePositionRecord } from './positions/positionRecord';
import { liquidationPriceOf } from './positions/risk';

/**
 * reverse() changes the array it is called on, so openOrders() has to return a new array at each
 * call. The same holds for waitingTriggers() below.
 */
export const openOrderRecords = (futuresAccount: FuturesAccount) =>
  futuresAccount.openOrders().reverse().map(orderRecord);
export const waitingTriggerRecords = (futuresAccount: FuturesAccount) =>
  futuresAccount.waitingTriggers().reverse().map(triggerRecord);
const positionRecords = (futuresAccount: FuturesAccount) =>
  futuresAccount.positions.map((position) => positionRecord(futuresAccount, position));

const send = ({ exchange, account }: FuturesAccount, channel: string, payload: Payload) =>
  exchange.streams.push(account.uid, 'futures', channel, payload);

/**
 * Sends both complete lists even if just one has changed, since an order can turn into a trigger
 * or the other way round. An empty list is sent too, which tells the client that nothing is left.
 */
export function pushOrders(futuresAccount: FuturesAccount) {
  const { uid } = futuresAccount.account;
  const orderList = openOrderRecords(futuresAccount);
  const trigOrderList = waitingTriggerRecords(futuresAccount);
  send(futuresAccount, 'order', messagePayload(MqOrderSchema, { uid, type: 'order', orderList }));
  send(
    futuresAccount,
    'order_trigger',
    messagePayload(MqOrderSchema, { uid, type: 'order_trigger', trigOrderList }),
  );
}

/**
 * Sends all positions after a change in one contract. If a side has no positions left, also sends a
 * message for that side, without a list.
 */
export function pushPositions(
  futuresAccount: FuturesAccount,
  contract: Instrument,
  emptySides: readonly Side[] = [],
) {
  const shared = {
    uid: futuresAccount.account.uid,
    contractConfig: contractConfig(futuresAccount, contract),
  };
  // When the last long is closed, the client gets a message with side BUY and no list. If other
  // positions remain, the message with the full list follows.
  for (const side of emptySides) {
    const change = { ...shared, side: side === 'long' ? 'BUY' : 'SELL' };
    send(futuresAccount, 'position', messagePayload(PositionUserSchema, change));
  }
  if (futuresAccount.positions.length === 0) return;
  // The first list covers positions in every coin, the second just those quoted in the same coin
  // as the changed contract.
  const change: JsonObject = {
    ...shared,
    allPositionList: positionRecords(futuresAccount),
    sourcePositionList: futuresAccount.positions
      .filter((position) => position.contract.quote === contract.quote)
      .map((position) => sourcePositionRecord(futuresAccount, position)),
  };
  send(futuresAccount, 'position', messagePayload(PositionUserSchema, change));
}

/**
 * Holds the last price sent for each position, as text. The keys are the position objects
 * themselves, so an entry can be dropped together with its position, and replacing a position by a
 * copy would send its price again.
 */
const lastSentLiquidationPrices = new WeakMap<object, string>();

/**
 * Sends the liquidation prices that have changed. Those of cross positions also depend on the
 * prices of other contracts.
 */
export function pushLiquidationPrices(futuresAccount: FuturesAccount) {
  const changed = futuresAccount.positions.flatMap((position) => {
    const reducePrice = liquidationPriceOf(futuresAccount, position).toString();
    // A new position has no entry yet, so its price is sent the first time, even if it is 0.
    if (lastSentLiquidationPrices.get(position) === reducePrice) return [];
    lastSentLiquidationPrices.set(position, reducePrice);
    return [{ positionId: position.id, reducePrice }];
  });
  // Without this check, each pulse would send an empty message while prices stand still.
  if (changed.length === 0) return;
  send(
    futuresAccount,
    'position',
    messagePayload(PositionUserSchema, { positionRealInfos: changed }),
  );
}

/** Codes of the settings in messages of the `leverage` channel, which reports all of them. */
export const SettingEvent = {
  marginMode: 1,
  leverage: 2,
  positionMode: 3,
  expiry: 4,
  displayMode: 5,
  splitMode: 6,
} as const;

/**
 * For leverage, `value` is that of the long side and `sellNowLevel` that of the short side, as in
 * 25 and 30.
 */
export function pushSetting(
  futuresAccount: FuturesAccount,
  event: number,
  value: number,
  contract?: Instrument,
  sellNowLevel?: number,
) {
  const { uid } = futuresAccount.account;
  // A setting that belongs to no single contract is sent with an empty symbol.
  const symbol = contract?.symbol ?? '';
  // Spreading undefined or 0 adds no field, so `sellNowLevel` is left out unless it has a value.
  const change = { uid, symbol, event, value, ...(sellNowLevel && { sellNowLevel }) };
  send(futuresAccount, 'leverage', messagePayload(LeverageMsgSchema, change));
}

/**
 * Groups the same positions in three ways: as a flat list, by contract and by coin. Two positions
 * in one contract and a third in another contract with the same quote coin give two entries of
 * settings and one coin entry with three positions.
 */
function positionSnapshot(futuresAccount: FuturesAccount): Payload {
  const contracts = [...new Set(futuresAccount.positions.map(({ contract }) => contract))];
  const coins = [...new Set(contracts.map(({ quote }) => quote))];
  const sources = (coin: string) =>
    futuresAccount.positions
      .filter(({ contract }) => contract.quote === coin)
      .map((position) => sourcePositionRecord(futuresAccount, position));
  const json = {
    allPositionList: positionRecords(futuresAccount),
    contractConfigMap: Object.fromEntries(
      contracts.map((contract) => [
        String(contractId(contract)),
        contractConfig(futuresAccount, contract),
      ]),
    ),
    sourcePositionMap: Object.fromEntries(coins.map((coin) => [coin, sources(coin)])),
  };
  // In binary frames, a map can't contain lists, so each list is wrapped in a message.
  return messagePayload(PositionSubSchema, json, () => ({
    ...json,
    sourcePositionMap: Object.fromEntries(coins.map((coin) => [coin, { items: sources(coin) }])),
  }));
}

/**
 * `count` is the length of the complete list, as snapshots aren't split into pages.
 */
const listRecord = (name: string, records: JsonObject[]): JsonObject => ({
  count: records.length,
  [name]: records,
});

/**
 * A snapshot of null means that there is no first message, so `leverage` stays silent until
 * pushSetting() is called.
 */
export const futuresChannels: readonly PrivateChannel[] = [
  {
    market: 'futures',
    name: 'order',
    snapshot: (exchange, account) =>
      messagePayload(
        FutureApiOrderListSchema,
        listRecord('orderList', openOrderRecords(futuresAccountOf(exchange, account))),
      ),
  },
  {
    market: 'futures',
    name: 'order_trigger',
    snapshot: (exchange, account) =>
      messagePayload(
        FutureApiTriggerListSchema,
        listRecord('trigOrderList', waitingTriggerRecords(futuresAccountOf(exchange, account))),
      ),
  },
  {
    market: 'futures',
    name: 'position',
    snapshot: (exchange, account) => positionSnapshot(futuresAccountOf(exchange, account)),
  },
  { market: 'futures', name: 'leverage', snapshot: () => null },
];
