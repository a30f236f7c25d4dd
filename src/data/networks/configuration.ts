import { findCoin, loadedNetworks, reloadSymbols } from '@/data/markets';
import { anything, dictionary, isRecord } from '@/lib/read';
import { withTimeout } from '@/lib/withTimeout';
import { RequestError } from '@/net/http';
import { cachedResponse, cacheResponse, loadCachedResponses } from '@/platform/storage';
import { l10nTranslate } from '@/texts';
import { normalizeName } from './joinNetworks';

/** Unparsed networks, by coin and network key. */
export type KnownNetworks = ReturnType<typeof loadedNetworks>;

const KEPT = 'key_FollowCoinList';

const isEmpty = (networks: KnownNetworks | null) => !networks || Object.keys(networks).length === 0;

function keptNetworks(): KnownNetworks | null {
  const kept = cachedResponse(KEPT, dictionary(anything));
  return isEmpty(kept) ? null : kept;
}

let lastKept: KnownNetworks | null = null;

function keep(networks: KnownNetworks) {
  if (networks === lastKept) return;
  lastKept = networks;
  void cacheResponse(KEPT, networks);
}

interface Configuration {
  readonly networks: KnownNetworks;
  /** False for networks cached by an earlier run, which lack everything that was listed since. */
  readonly isOfToday: boolean;
  /** If `isOfToday` is false: resolves to whether the current networks have arrived after all. */
  readonly late: Promise<boolean> | null;
}

/** Time to wait for the current networks if there are cached ones. */
const PATIENCE_MS = 3000;

/**
 * Loads the networks of all coins, with their names in requests. Throws if there are none, not even
 * cached ones. Without these names a request could mean another coin: USDT's network on Solana is
 * displayed as "SOL", but "SOL" in a request is the coin SOL.
 */
export async function loadNetworkConfiguration(): Promise<Configuration> {
  const loading = isEmpty(loadedNetworks()) ? reloadSymbols('spot') : null;
  if (loading) {
    await loadCachedResponses();
    await (keptNetworks() ? withTimeout(loading, PATIENCE_MS).catch(() => {}) : loading);
  }
  const networks = loadedNetworks();
  if (!isEmpty(networks)) {
    keep(networks);
    return { networks, isOfToday: true, late: null };
  }
  const kept = keptNetworks();
  if (!kept) throw new RequestError('-1', l10nTranslate('common_loadError'));
  const late = loading?.then(() => !isEmpty(loadedNetworks())) ?? null;
  return { networks: kept, isOfToday: false, late };
}

const nameOf = (network: unknown) =>
  isRecord(network) && typeof network.name === 'string' ? normalizeName(network.name) : null;

/**
 * Returns the coin that has a network with this name. Returns the name itself if it belongs to a
 * coin, or if it is unknown.
 */
export function coinOfNetwork(name: string, networks: KnownNetworks): string {
  const plain = normalizeName(name);
  const coins = Object.entries(networks);
  const isSo = (one: string | null) => one !== null && normalizeName(one) === plain;
  const found =
    coins.find(([coin]) => isSo(coin)) ??
    coins.find(
      ([, own]) =>
        isRecord(own) &&
        Object.entries(own).some(([key, network]) => isSo(key) || isSo(nameOf(network))),
    );
  return found?.[0] ?? name;
}

/** Returns whether this name in a request means another coin, or a network of another coin. */
export function meansAnotherCoin(name: string, coin: string, networks: KnownNetworks): boolean {
  const plain = normalizeName(name);
  if (plain === normalizeName(coin)) return false;
  if (findCoin(name) || findCoin(plain)) return true;
  return Object.entries(networks).some(
    ([other, own]) =>
      normalizeName(other) !== normalizeName(coin) &&
      (normalizeName(other) === plain ||
        (isRecord(own) && Object.values(own).some((network) => nameOf(network) === plain))),
  );
}
