/*
 * Lists the channels that belong to an account and finds them by market and name. Each entry has a
 * function that creates the first content for a new subscriber. Entries defined here come first,
 * followed by those that the features contribute.
 */
import type { DescMessage } from '@bufbuild/protobuf';
import {
  FutureApiOrderListSchema,
  FutureApiTriggerListSchema,
  PositionSubSchema,
} from '@/net/schema/generated/stream_pb';
import { features } from '../features';
import type { PrivateChannel } from '../features/Feature';
import { openOrderList } from '../features/spotOrders/orderPushes';
import type { MarketKind } from '../markets/Instrument';
import { message } from './payload';

/**
 * Returns a function, so the message is created for each snapshot and not when the list is built.
 */
const empty = (schema: DescMessage, json: Record<string, never[]>) => () =>
  message(schema, { count: 0, ...json });

/** Channels of the signed-in account; the features that own them fill in their snapshots. */
const PRIVATE_CHANNELS: readonly PrivateChannel[] = [
  {
    market: 'spot',
    name: 'order',
    snapshot: ({ spotOrders }, { uid }) => openOrderList(spotOrders.ordersOf(uid)),
  },
  {
    market: 'futures',
    name: 'order',
    snapshot: empty(FutureApiOrderListSchema, { orderList: [] }),
  },
  {
    market: 'futures',
    name: 'order_trigger',
    snapshot: empty(FutureApiTriggerListSchema, { trigOrderList: [] }),
  },
  {
    market: 'futures',
    name: 'position',
    snapshot: () => message(PositionSubSchema, { allPositionList: [] }),
  },
  { market: 'futures', name: 'leverage', snapshot: () => null },
  ...features.flatMap((feature) => feature.privateChannels ?? []),
];

/**
 * The market is part of the key because "order" exists in both. If two entries match, the earlier
 * one wins, so a feature can't replace an entry defined above it.
 */
export const privateChannel = (market: MarketKind, name: string) =>
  PRIVATE_CHANNELS.find((channel) => channel.market === market && channel.name === name);
