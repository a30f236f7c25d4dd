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
import { type Desk, deskOf } from './Desk';
import { orderRecord } from './orders/orderRecord';
import { triggerRecord } from './orders/triggerRecord';
import { contractConfig, positionRecord, sourcePositionRecord } from './positions/positionRecord';
import { liquidationPriceOf } from './positions/risk';

export const openOrderRecords = (desk: Desk) => desk.openOrders().reverse().map(orderRecord);
export const waitingTriggerRecords = (desk: Desk) =>
  desk.waitingTriggers().reverse().map(triggerRecord);
const positionRecords = (desk: Desk) => desk.positions.map((one) => positionRecord(desk, one));

const send = ({ exchange, account }: Desk, channel: string, payload: Payload) =>
  exchange.streams.push(account.uid, 'futures', channel, payload);

export function pushOrders(desk: Desk) {
  const { uid } = desk.account;
  const orderList = openOrderRecords(desk);
  const trigOrderList = waitingTriggerRecords(desk);
  send(desk, 'order', messagePayload(MqOrderSchema, { uid, type: 'order', orderList }));
  send(
    desk,
    'order_trigger',
    messagePayload(MqOrderSchema, { uid, type: 'order_trigger', trigOrderList }),
  );
}

/**
 * Sends all positions after a change in one contract. If a side has no positions left, also sends a
 * message for that side, without a list.
 */
export function pushPositions(desk: Desk, contract: Instrument, ended: readonly Side[] = []) {
  const about = { uid: desk.account.uid, contractConfig: contractConfig(desk, contract) };
  for (const side of ended) {
    const change = { ...about, side: side === 'long' ? 'BUY' : 'SELL' };
    send(desk, 'position', messagePayload(PositionUserSchema, change));
  }
  if (desk.positions.length === 0) return;
  const change: JsonObject = {
    ...about,
    allPositionList: positionRecords(desk),
    sourcePositionList: desk.positions
      .filter((position) => position.contract.quote === contract.quote)
      .map((position) => sourcePositionRecord(desk, position)),
  };
  send(desk, 'position', messagePayload(PositionUserSchema, change));
}

const told = new WeakMap<object, string>();

/**
 * Sends the liquidation prices that have changed. Those of cross positions also depend on the
 * prices of other contracts.
 */
export function pushLiquidationPrices(desk: Desk) {
  const changed = desk.positions.flatMap((position) => {
    const reducePrice = liquidationPriceOf(desk, position).toString();
    if (told.get(position) === reducePrice) return [];
    told.set(position, reducePrice);
    return [{ positionId: position.id, reducePrice }];
  });
  if (changed.length === 0) return;
  send(desk, 'position', messagePayload(PositionUserSchema, { positionRealInfos: changed }));
}

export const SettingEvent = {
  marginMode: 1,
  leverage: 2,
  positionMode: 3,
  expiry: 4,
  displayMode: 5,
  merging: 6,
} as const;

export function pushSetting(
  desk: Desk,
  event: number,
  value: number,
  contract?: Instrument,
  sellNowLevel?: number,
) {
  const { uid } = desk.account;
  const symbol = contract?.symbol ?? '';
  const change = { uid, symbol, event, value, ...(sellNowLevel && { sellNowLevel }) };
  send(desk, 'leverage', messagePayload(LeverageMsgSchema, change));
}

function positionSnapshot(desk: Desk): Payload {
  const contracts = [...new Set(desk.positions.map(({ contract }) => contract))];
  const coins = [...new Set(contracts.map(({ quote }) => quote))];
  const sources = (coin: string) =>
    desk.positions
      .filter(({ contract }) => contract.quote === coin)
      .map((position) => sourcePositionRecord(desk, position));
  const json = {
    allPositionList: positionRecords(desk),
    contractConfigMap: Object.fromEntries(
      contracts.map((contract) => [String(contractId(contract)), contractConfig(desk, contract)]),
    ),
    sourcePositionMap: Object.fromEntries(coins.map((coin) => [coin, sources(coin)])),
  };
  return messagePayload(PositionSubSchema, json, () => ({
    ...json,
    sourcePositionMap: Object.fromEntries(coins.map((coin) => [coin, { items: sources(coin) }])),
  }));
}

const list = (name: string, records: JsonObject[]): JsonObject => ({
  count: records.length,
  [name]: records,
});

export const futuresChannels: readonly PrivateChannel[] = [
  {
    market: 'futures',
    name: 'order',
    snapshot: (exchange, account) =>
      messagePayload(
        FutureApiOrderListSchema,
        list('orderList', openOrderRecords(deskOf(exchange, account))),
      ),
  },
  {
    market: 'futures',
    name: 'order_trigger',
    snapshot: (exchange, account) =>
      messagePayload(
        FutureApiTriggerListSchema,
        list('trigOrderList', waitingTriggerRecords(deskOf(exchange, account))),
      ),
  },
  {
    market: 'futures',
    name: 'position',
    snapshot: (exchange, account) => positionSnapshot(deskOf(exchange, account)),
  },
  { market: 'futures', name: 'leverage', snapshot: () => null },
];
