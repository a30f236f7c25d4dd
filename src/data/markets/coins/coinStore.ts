import { createStore } from 'zustand/vanilla';
import { dictionary, orElse } from '@/lib/read';
import type { Coin } from './Coin';
import { type CoinNetwork, readCoinNetwork } from './CoinNetwork';

interface CoinState {
  readonly byName: ReadonlyMap<string, Coin>;
  /** By coin and network, as they were sent. */
  readonly networks: Readonly<Record<string, unknown>>;
  /** What the exchange has switched on, under its own names, such as "usdt_open_omni". */
  readonly switches: Readonly<Record<string, string | null>>;
}

export const coinStore = createStore<CoinState>(() => ({
  byName: new Map(),
  networks: {},
  switches: {},
}));

export const findCoin = (name: string): Coin | undefined => coinStore.getState().byName.get(name);

export const platformSwitch = (name: string) => coinStore.getState().switches[name] ?? null;

const readNetworks = orElse(dictionary(orElse(readCoinNetwork, null)), {});

/** The networks on which a coin can be paid in and out, by their keys. */
export function networksIn({ networks }: CoinState, coin: string): Record<string, CoinNetwork> {
  const readable = Object.entries(readNetworks(networks[coin])).filter(([, network]) => network);
  return Object.fromEntries(readable) as Record<string, CoinNetwork>;
}

export const coinNetworks = (coin: string) => networksIn(coinStore.getState(), coin);
