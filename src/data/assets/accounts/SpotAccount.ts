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
  /** Those that came and couldn't be read: nobody knows what there is of them. */
  readonly unreadCoins: readonly string[];
  readonly platformCoin: string;
  readonly totalBalanceUsdt: string | null;
  readonly todayProfitLoss: string | null;
  readonly todayProfitRate: string | null;
}

const readTotals = record<Omit<SpotAccount, 'allCoinMap' | 'unreadCoins'>>({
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
    unreadCoins: Object.keys(sent).filter((name) => !balances[name]),
  };
};

/**
 * What an account has of a coin: nothing, where the exchange doesn't name it. Undefined while nobody
 * knows: the account hasn't come, or the coin's record can't be read.
 */
export function balanceOf(account: SpotAccount | undefined, coin: string): CoinBalance | undefined {
  if (!account || coin === '' || account.unreadCoins.includes(coin)) return undefined;
  const { allCoinMap, unreadCoins } = account;
  const known = allCoinMap[keyInAnyCase(allCoinMap, coin)];
  const isUnread = unreadCoins.some((name) => name.toUpperCase() === coin.toUpperCase());
  if (known || isUnread) return known;
  // Of what isn't there nobody has said that it can't be paid to others.
  return readCoinBalance({ coinName: coin, innerTransferOpen: 1 });
}
