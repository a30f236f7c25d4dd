import { LiveStore, spotPrivateStream, useLiveValue } from '@/net/streams';
import { onSignedIn } from '@/session';
import { mergeOrderPush } from './mergeOrderPush';
import type { SpotOrder } from './SpotOrder';

const CHANNEL = 'order';

/** The signed-in user's open orders of all pairs, live while a view shows them. */
const openOrders: LiveStore<readonly SpotOrder[]> = new LiveStore((channel, publish) =>
  spotPrivateStream.subscribe(channel, ({ tick }) =>
    publish(mergeOrderPush(latestOpenOrders(), tick)),
  ),
);

onSignedIn(() => () => openOrders.clear());

export const latestOpenOrders = () => openOrders.get(CHANNEL) ?? [];

/** Undefined until they are known. */
export const useOpenSpotOrders = (): readonly SpotOrder[] | undefined =>
  useLiveValue(openOrders, CHANNEL);

/** Answers how to stop. */
export const followOpenOrders = (listener: () => void) => openOrders.subscribe(CHANNEL, listener);
