/*
 * Hooks that read coins from `coinStore`. The one for networks selects no part, so its component
 * renders after every store change.
 */
import { useStore } from 'zustand';
import type { Coin } from './Coin';
import { coinStore, networksIn } from './coinStore';

export const useCoin = (name: string): Coin | undefined =>
  useStore(coinStore, ({ byName }) => byName.get(name));

export const useCoins = (): ReadonlyMap<string, Coin> =>
  useStore(coinStore, ({ byName }) => byName);

export const useCoinNetworks = (coin: string) => networksIn(useStore(coinStore), coin);
