import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import { decimalOrNull, lenientDictionary, orElse, record, text } from '@/lib/read';
import { findKeyIgnoringCase } from '@/lib/text/findKeyIgnoringCase';
import { type Coin, type CoinNetwork, readCoinNetwork } from './Coin';

export const readFiatRate = record({
  /** Currency code, such as "EUR". */
  lang_coin: text,
  /** Currency symbol, such as "€". */
  lang_logo: orElse(text, ''),
  USDT: decimalOrNull,
  USDC: decimalOrNull,
});

/**
 * Fiat currency, with the prices of USDT and USDC in that currency. Has the exchange's field names.
 */
export type FiatRate = ReturnType<typeof readFiatRate>;

interface CoinState {
  readonly byName: ReadonlyMap<string, Coin>;
  /** Unparsed networks, by coin and network key. */
  readonly networks: Readonly<Record<string, unknown>>;
  /** Settings of the exchange under its own names, such as "usdt_open_omni". */
  readonly switches: Readonly<Record<string, string | null>>;
  /** By currency code. */
  readonly rates: ReadonlyMap<string, FiatRate>;
}

/** Empty until the market info is loaded. */
export const coinStore = createStore<CoinState>(() => ({
  byName: new Map(),
  networks: {},
  switches: {},
  rates: new Map(),
}));

const coinIn = ({ byName }: CoinState, name: string) =>
  byName.get(findKeyIgnoringCase(byName, name));

export const findCoin = (name: string): Coin | undefined => coinIn(coinStore.getState(), name);

/**
 * Returns the coin's name in the exchange's spelling, for names from links, which may differ in
 * case. Returns null if the coins aren't loaded yet.
 */
export const canonicalCoinName = (name: string): string | null =>
  coinStore.getState().byName.size === 0 ? null : (findCoin(name)?.name ?? name);

/**
 * Returns the name of the coin with this display name, or `displayName` itself if there is no such
 * coin.
 */
export const coinNameByDisplayName = (displayName: string): string =>
  [...coinStore.getState().byName.values()].find(({ showName }) => showName === displayName)
    ?.name ?? displayName;

export const useCoin = (name: string): Coin | undefined =>
  useStore(coinStore, (state) => coinIn(state, name));

export const useCoins = (): ReadonlyMap<string, Coin> =>
  useStore(coinStore, ({ byName }) => byName);

export const useFiatRate = (currency: string): FiatRate | undefined =>
  useStore(coinStore, ({ rates }) => rates.get(currency));

/** For code outside React. `watchFiatRates` calls the listener when the rates may have changed. */
export const findFiatRate = (currency: string): FiatRate | undefined =>
  coinStore.getState().rates.get(currency);
export const watchFiatRates = (listener: () => void): (() => void) => coinStore.subscribe(listener);

export const useFiatRates = (): ReadonlyMap<string, FiatRate> =>
  useStore(coinStore, ({ rates }) => rates);

export const platformSwitch = (name: string) => coinStore.getState().switches[name] ?? null;

/**
 * Returns the unparsed networks of all coins. Empty until the exchange has sent them in this run;
 * `loadNetworkConfiguration` also returns cached ones.
 */
export const loadedNetworks = () => coinStore.getState().networks;

const readNetworks = orElse(lenientDictionary(readCoinNetwork), {});

/** Returns the networks for deposits and withdrawals of a coin, by network key. */
export const coinNetworks = (coin: string): Readonly<Record<string, CoinNetwork>> => {
  const networks = loadedNetworks();
  return readNetworks(networks[findKeyIgnoringCase(networks, coin)]);
};
