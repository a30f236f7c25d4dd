import { findCoin, knownNetworks, reloadSymbols } from '@/data/markets';
import { anything, dictionary, isRecord } from '@/lib/read';
import { withinTime } from '@/lib/withinTime';
import { RequestError } from '@/net/http';
import { keepAnswer, keptAnswer, openKeptAnswers } from '@/platform/storage';
import { l10nTranslate } from '@/texts';
import { plainName } from './joinNetworks';

/** By coin and network, as they were sent. */
export type KnownNetworks = ReturnType<typeof knownNetworks>;

const KEPT = 'key_FollowCoinList';

const isEmpty = (networks: KnownNetworks | null) => !networks || Object.keys(networks).length === 0;

function keptNetworks(): KnownNetworks | null {
  const kept = keptAnswer(KEPT, dictionary(anything));
  return isEmpty(kept) ? null : kept;
}

let lastKept: KnownNetworks | null = null;

function keep(networks: KnownNetworks) {
  if (networks === lastKept) return;
  lastKept = networks;
  void keepAnswer(KEPT, networks);
}

interface Configuration {
  readonly networks: KnownNetworks;
  /** Those of an earlier run know nothing of what has been listed since. */
  readonly isOfToday: boolean;
  /** Where it isn't: answers whether today's has come after all. */
  readonly late: Promise<boolean> | null;
}

/** Where there are some of an earlier run, nobody waits longer for today's. */
const PATIENCE_MS = 3000;

/**
 * Which networks each coin has, and what requests call them. Without any this fails: requests name a coin
 * by nothing else, and "SOL" is USDT's network on Solana for one, and another coin for the other.
 */
export async function loadConfiguration(): Promise<Configuration> {
  const loading = isEmpty(knownNetworks()) ? reloadSymbols('spot') : null;
  if (loading) {
    await openKeptAnswers();
    await (keptNetworks() ? withinTime(loading, PATIENCE_MS).catch(() => {}) : loading);
  }
  const networks = knownNetworks();
  if (!isEmpty(networks)) {
    keep(networks);
    return { networks, isOfToday: true, late: null };
  }
  const kept = keptNetworks();
  if (!kept) throw new RequestError('-1', l10nTranslate('common_loadError'));
  const late = loading?.then(() => !isEmpty(knownNetworks())) ?? null;
  return { networks: kept, isOfToday: false, late };
}

const nameOf = (network: unknown) =>
  isRecord(network) && typeof network.name === 'string' ? plainName(network.name) : null;

/** Which coin has a network of that name. What names no network, or a coin as well, is the coin itself. */
export function coinOfNetwork(name: string, networks: KnownNetworks): string {
  const plain = plainName(name);
  const coins = Object.entries(networks);
  const isSo = (one: string | null) => one !== null && plainName(one) === plain;
  const found =
    coins.find(([coin]) => isSo(coin)) ??
    coins.find(
      ([, own]) =>
        isRecord(own) &&
        Object.entries(own).some(([key, network]) => isSo(key) || isSo(nameOf(network))),
    );
  return found?.[0] ?? name;
}

/** Whether this is what requests call another coin, or another coin's network. */
export function namesAnother(name: string, coin: string, networks: KnownNetworks): boolean {
  const plain = plainName(name);
  if (plain === plainName(coin)) return false;
  if (findCoin(name) || findCoin(plain)) return true;
  return Object.entries(networks).some(
    ([other, own]) =>
      plainName(other) !== plainName(coin) &&
      (plainName(other) === plain ||
        (isRecord(own) && Object.values(own).some((network) => nameOf(network) === plain))),
  );
}
