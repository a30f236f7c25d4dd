import { createStore } from 'zustand/vanilla';
import { onSignedIn } from '@/session';

/** Orders by what they wait for, in the order in which they are offered. */
export const ORDER_KINDS = [
  { value: 'limitMarket', text: 'trade_limitSplitMarket' },
  { value: 'tpSl', text: 'trade_tpsl' },
  { value: 'plan', text: 'trade_orderTypeTrigger' },
] as const;

export type OrderKind = (typeof ORDER_KINDS)[number]['value'];

/** The kind that the trade page lists; the records of open orders begin with it. */
export const listedKind = createStore<OrderKind>(() => 'limitMarket');

onSignedIn(() => () => listedKind.setState('limitMarket', true));
