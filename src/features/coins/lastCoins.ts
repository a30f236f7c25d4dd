import { integer, lenientList, record, text } from '@/lib/read';
import { type StoredSetting, storedSetting } from '@/platform/storage';
import type { CoinPurpose } from '@/views/coins';

const MAX_COINS = 5;

interface ChosenCoin {
  readonly symbol: string;
  /** Unix time in seconds. */
  readonly updatedAt: number;
}

const readChoices = lenientList(record<ChosenCoin>({ symbol: text, updatedAt: integer }));

const choicesFor = (purpose: CoinPurpose): StoredSetting<readonly ChosenCoin[] | null> =>
  storedSetting(`coin_search_history_v2_${purpose}`, readChoices, null, { of: 'user' });

/** Earlier versions of the app stored only the names, separated by commas, the latest first. */
const legacyNamesFor = (purpose: CoinPurpose) =>
  storedSetting(`coin_search_history_${purpose}`, text, '', { of: 'user' });

const nowInSeconds = () => Math.floor(Date.now() / 1000);

function legacyChoices(purpose: CoinPurpose): ChosenCoin[] {
  const names = legacyNamesFor(purpose)
    .get()
    .split(',')
    .map((name) => name.trim());
  const now = nowInSeconds();
  return names.flatMap((symbol, index) => (symbol ? [{ symbol, updatedAt: now - index }] : []));
}

function latestFirst(choices: readonly ChosenCoin[]): ChosenCoin[] {
  // Contains "" from the start, to skip choices without a symbol.
  const symbols = new Set(['']);
  const isFirst = ({ symbol }: ChosenCoin) => !symbols.has(symbol) && symbols.add(symbol);
  return choices
    .toSorted((one, other) => other.updatedAt - one.updatedAt)
    .filter(isFirst)
    .slice(0, MAX_COINS);
}

const choicesOf = (purpose: CoinPurpose) =>
  latestFirst(choicesFor(purpose).get() ?? legacyChoices(purpose));

/** Returns the coins that the user chose last for this purpose, the latest first. */
export const lastCoins = (purpose: CoinPurpose): string[] =>
  choicesOf(purpose).map(({ symbol }) => symbol);

export function rememberCoin(purpose: CoinPurpose, coin: string) {
  const others = choicesOf(purpose).filter(({ symbol }) => symbol !== coin);
  const newest = { symbol: coin, updatedAt: nowInSeconds() };
  choicesFor(purpose).set(latestFirst([newest, ...others]));
}

export const forgetLastCoins = (purpose: CoinPurpose) => choicesFor(purpose).set([]);
