import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import { decimalOrNull, lenientDictionary, orElse, record, text } from '@/lib/read';
import { keyInAnyCase } from '@/lib/text/keyInAnyCase';
import { type Coin, type CoinNetwork, readCoinNetwork } from './Coin';

export const readFiatRate = record({
  /** The currency's code. */
  lang_coin: text,
  /** The currency's sign. */
  lang_logo: orElse(text, ''),
  USDT: decimalOrNull,
  USDC: decimalOrNull,
});

/** A fiat currency and what a dollar coin costs in it, under the exchange's own names. */
export type FiatRate = ReturnType<typeof readFiatRate>;

interface CoinState {
  readonly byName: ReadonlyMap<string, Coin>;
  /** By coin and network, as they were sent. */
  readonly networks: Readonly<Record<string, unknown>>;
  /** What the exchange has switched on, under its own names, such as "usdt_open_omni". */
  readonly switches: Readonly<Record<string, string | null>>;
  /** By currency code. */
  readonly rates: ReadonlyMap<string, FiatRate>;
}

/** Empty until the market information has come. */
export const coinStore = createStore<CoinState>(() => ({
  byName: new Map(),
  networks: {},
  switches: {},
  rates: new Map(),
}));

const coinIn = ({ byName }: CoinState, name: string) => byName.get(keyInAnyCase(byName, name));

export const findCoin = (name: string): Coin | undefined => coinIn(coinStore.getState(), name);

/** What the exchange calls it, where somebody else may write it in other letters; null before the coins are known. */
export const ownCoinName = (name: string): string | null =>
  coinStore.getState().byName.size === 0 ? null : (findCoin(name)?.name ?? name);

/** Which coin goes by this name on the user's pages; itself where none does. */
export const coinShownAs = (shown: string): string =>
  [...coinStore.getState().byName.values()].find(({ showName }) => showName === shown)?.name ??
  shown;

export const useCoin = (name: string): Coin | undefined =>
  useStore(coinStore, (state) => coinIn(state, name));

export const useCoins = (): ReadonlyMap<string, Coin> =>
  useStore(coinStore, ({ byName }) => byName);

export const useFiatRate = (currency: string): FiatRate | undefined =>
  useStore(coinStore, ({ rates }) => rates.get(currency));

/** For code outside views; the second tells when they have come anew. */
export const findFiatRate = (currency: string): FiatRate | undefined =>
  coinStore.getState().rates.get(currency);
export const watchFiatRates = (listener: () => void): (() => void) => coinStore.subscribe(listener);

export const useFiatRates = (): ReadonlyMap<string, FiatRate> =>
  useStore(coinStore, ({ rates }) => rates);

export const platformSwitch = (name: string) => coinStore.getState().switches[name] ?? null;

/** Of all coins, as they were sent; empty until the exchange has told them in this run. */
export const knownNetworks = () => coinStore.getState().networks;

const readNetworks = orElse(lenientDictionary(readCoinNetwork), {});

/** The networks on which a coin can be paid in and out, by their keys. */
export const coinNetworks = (coin: string): Readonly<Record<string, CoinNetwork>> => {
  const networks = knownNetworks();
  return readNetworks(networks[keyInAnyCase(networks, coin)]);
};
