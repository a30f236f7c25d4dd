import { integer, lenientList, record, text } from '@/lib/read';
import { readStored, readStoredJson, removeStored, writeStoredJson } from '@/platform/storage';
import type { CoinPurpose } from '@/views/coins';

const MOST = 5;

interface Choice {
  readonly symbol: string;
  /** In seconds. */
  readonly updatedAt: number;
}

const readChoices = lenientList(record<Choice>({ symbol: text, updatedAt: integer }));

const keyOf = (purpose: CoinPurpose) => `coin_search_history_v2_${purpose}`;
/** Earlier versions kept the names alone, the latest first. */
const oldKeyOf = (purpose: CoinPurpose) => `coin_search_history_${purpose}`;

const nowInSeconds = () => Math.floor(Date.now() / 1000);

function oldChoices(purpose: CoinPurpose): Choice[] {
  const names = (readStored(oldKeyOf(purpose)) ?? '').split(',').map((name) => name.trim());
  const now = nowInSeconds();
  return names.flatMap((symbol, index) => (symbol ? [{ symbol, updatedAt: now - index }] : []));
}

function latestFirst(choices: readonly Choice[]): Choice[] {
  const sorted = choices
    .filter(({ symbol }) => symbol !== '')
    .toSorted((one, other) => other.updatedAt - one.updatedAt);
  const bySymbol = new Map(sorted.toReversed().map((choice) => [choice.symbol, choice]));
  return [...bySymbol.values()].reverse().slice(0, MOST);
}

const choicesOf = (purpose: CoinPurpose) =>
  latestFirst(readStoredJson(keyOf(purpose), readChoices, null) ?? oldChoices(purpose));

/** The coins that were chosen last for a purpose on this device, the latest first. */
export const lastCoins = (purpose: CoinPurpose): string[] =>
  choicesOf(purpose).map(({ symbol }) => symbol);

export function rememberCoin(purpose: CoinPurpose, coin: string) {
  const others = choicesOf(purpose).filter(({ symbol }) => symbol !== coin);
  writeStoredJson(
    keyOf(purpose),
    latestFirst([{ symbol: coin, updatedAt: nowInSeconds() }, ...others]),
  );
}

export function forgetLastCoins(purpose: CoinPurpose) {
  removeStored(keyOf(purpose));
  removeStored(oldKeyOf(purpose));
}
