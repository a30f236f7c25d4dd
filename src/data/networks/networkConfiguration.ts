import { findCoin, loadedNetworks, reloadSymbols } from '@/data/markets';
import { anything, dictionary, isRecord } from '@/lib/read';
import { withTimeout } from '@/lib/withTimeout';
import { RequestError } from '@/net/http';
import { cachedResponse, cacheResponse, loadCachedResponses } from '@/platform/storage';
import { l10nTranslate } from '@/texts';
import { normalizeName } from './joinNetworks';

/** Unparsed networks, by coin and network key. */
export type NetworksByCoin = ReturnType<typeof loadedNetworks>;

const CACHE_KEY = 'key_FollowCoinList';

const isEmpty = (networks: NetworksByCoin | null) =>
  !networks || Object.keys(networks).length === 0;

function cachedNetworks(): NetworksByCoin | null {
  const cached = cachedResponse(CACHE_KEY, dictionary(anything));
  return isEmpty(cached) ? null : cached;
}

let lastCached: NetworksByCoin | null = null;

function cacheNetworks(networks: NetworksByCoin) {
  if (networks === lastCached) return;
  lastCached = networks;
  void cacheResponse(CACHE_KEY, networks);
}

interface Configuration {
  readonly networks: NetworksByCoin;
  /** False for networks cached by an earlier run, which lack everything that was listed since. */
  readonly isCurrent: boolean;
  /** If `isCurrent` is false: resolves to whether the current networks have arrived after all. */
  readonly lateUpdate: Promise<boolean> | null;
}

/** Time to wait for the current networks if there are cached ones. */
const TIMEOUT_MS = 3000;

/**
 * Loads the networks of all coins, with their names in requests. Throws if the request fails and
 * nothing is cached: without these names, a request could mean another coin. For example, USDT's
 * network on Solana is displayed as "SOL", but "SOL" in a request is the coin SOL.
 */
export async function loadNetworkConfiguration(): Promise<Configuration> {
  const loading = isEmpty(loadedNetworks()) ? reloadSymbols('spot') : null;
  if (loading) {
    await loadCachedResponses();
    await (cachedNetworks() ? withTimeout(loading, TIMEOUT_MS).catch(() => {}) : loading);
  }
  const networks = loadedNetworks();
  if (!isEmpty(networks)) {
    cacheNetworks(networks);
    return { networks, isCurrent: true, lateUpdate: null };
  }
  const cached = cachedNetworks();
  if (!cached) throw new RequestError('-1', l10nTranslate('common_loadError'));
  const lateUpdate = loading?.then(() => !isEmpty(loadedNetworks())) ?? null;
  return { networks: cached, isCurrent: false, lateUpdate };
}

const nameOf = (network: unknown) =>
  isRecord(network) && typeof network.name === 'string' ? normalizeName(network.name) : null;

/**
 * Returns the coin that has a network with this name. Returns the name itself if it belongs to a
 * coin, or if it is unknown.
 */
export function coinOfNetwork(name: string, networks: NetworksByCoin): string {
  const normalizedName = normalizeName(name);
  const coins = Object.entries(networks);
  const isSameName = (otherName: string | null) =>
    otherName !== null && normalizeName(otherName) === normalizedName;
  const found =
    coins.find(([coin]) => isSameName(coin)) ??
    coins.find(
      ([, coinNetworks]) =>
        isRecord(coinNetworks) &&
        Object.entries(coinNetworks).some(
          ([key, network]) => isSameName(key) || isSameName(nameOf(network)),
        ),
    );
  return found?.[0] ?? name;
}

/** Returns whether this name in a request means another coin, or a network of another coin. */
export function meansAnotherCoin(name: string, coin: string, networks: NetworksByCoin): boolean {
  const normalizedName = normalizeName(name);
  if (normalizedName === normalizeName(coin)) return false;
  if (findCoin(name) || findCoin(normalizedName)) return true;
  return Object.entries(networks).some(
    ([other, coinNetworks]) =>
      normalizeName(other) !== normalizeName(coin) &&
      (normalizeName(other) === normalizedName ||
        (isRecord(coinNetworks) &&
          Object.values(coinNetworks).some((network) => nameOf(network) === normalizedName))),
  );
}
