import {
  anything,
  decimalOrZero,
  dictionary,
  isRecord,
  lenientDictionary,
  type Reader,
  rateOrZero,
  record,
  textOrEmpty,
} from '@/lib/read';
import { keyInAnyCase } from '@/lib/text/keyInAnyCase';
import { type CoinBalance, readCoinBalance } from './CoinBalance';

/** An account that holds coins: the spot account, or all accounts taken together. */
export interface SpotAccount {
  /**
   * By the `coinName` of the coin, also coins of which there is nothing, but not always all of them: for a
   * single one ask `balanceOf`.
   */
  readonly allCoinMap: Readonly<Record<string, CoinBalance>>;
  /** Nobody knows what there is of them: they can't be read, or some of them has come or gone since. */
  readonly unknownCoins: readonly string[];
  readonly platformCoin: string;
  readonly totalBalanceUsdt: string | null;
  readonly todayProfitLoss: string | null;
  readonly todayProfitRate: string | null;
}

const readTotals = record<Omit<SpotAccount, 'allCoinMap' | 'unknownCoins'>>({
  platformCoin: textOrEmpty,
  totalBalanceUsdt: decimalOrZero,
  todayProfitLoss: decimalOrZero,
  todayProfitRate: rateOrZero,
});

/** Without the coins nobody knows what there is. */
const readSent = record({ allCoinMap: dictionary(anything) });
const readBalances = lenientDictionary(readCoinBalance);

/** A coin that doesn't name itself is the one under whose name it came. */
const named = (coins: Readonly<Record<string, unknown>>) =>
  Object.fromEntries(
    Object.entries(coins).map(([coinName, coin]) => [
      coinName,
      isRecord(coin) ? { ...coin, coinName: coin.coinName || coinName } : coin,
    ]),
  );

export const readSpotAccount: Reader<SpotAccount> = (value) => {
  const totals = readTotals(value);
  const sent = named(readSent(value).allCoinMap);
  const balances = readBalances(sent);
  // Money of countries comes among the coins, but can't be held here.
  const coins = Object.values(balances).filter(({ isFiat }) => !isFiat);
  return {
    ...totals,
    allCoinMap: Object.fromEntries(coins.map((coin) => [coin.coinName, coin])),
    unknownCoins: Object.keys(sent).filter((name) => !balances[name]),
  };
};

/**
 * What an account has of a coin: nothing, where the exchange doesn't name it. Undefined while nobody
 * knows: the account hasn't come, the coin's record can't be read, or money has moved since.
 */
export function balanceOf(account: SpotAccount | undefined, coin: string): CoinBalance | undefined {
  if (!account || coin === '' || account.unknownCoins.includes(coin)) return undefined;
  const { allCoinMap, unknownCoins } = account;
  const known = allCoinMap[keyInAnyCase(allCoinMap, coin)];
  const isUnknown = unknownCoins.some((name) => name.toUpperCase() === coin.toUpperCase());
  if (known || isUnknown) return known;
  // Of what isn't there nobody has said that it can't be paid to others.
  return readCoinBalance({ coinName: coin, innerTransferOpen: 1 });
}
