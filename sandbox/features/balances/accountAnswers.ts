/*
 * Turns the wallets of an account into the answers that clients read: balances coin by coin,
 * totals by wallet, the futures account and the earn summary. Each answer takes one price function
 * for the present moment and uses it throughout, so its figures agree with one another. Worth is
 * first summed in USDT and then passed to `valuation`, which gives the BTC and USDT figures. The
 * account's own wallets are only read here; merging them fills a separate `Holdings`.
 */
import { Decimal } from '@/lib/decimal';
import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import { type PriceOf, pricesAt, todayProfit, valuation, worthOf } from '../../ledger/prices';
import type { Coin } from '../../markets/coins';
import { type Holding, Holdings, totalOf } from './Holdings';
import { type WalletKind, walletsOf } from './wallets';

const text = (value: Decimal) => value.toString();

function coinRecord({ name, fullName }: Coin, held: Holding, priceOf: PriceOf, index: number) {
  const total = totalOf(held);
  // Frozen coins count towards the worth, so the BTC and USDT figures belong to `total`, not to
  // the free part.
  const { btc, usdt } = valuation(total.times(priceOf(name)), priceOf);
  // A price of zero becomes 1, since the limits below divide by it. They are worth about the same
  // for each coin, cut to one significant digit: at a price of 150 the smallest withdrawal is 10 /
  // 150 = 0.0667, given as 0.07.
  const price = priceOf(name).toNumber() || 1;
  return {
    coinName: name,
    fullName,
    allBalance: text(total),
    total_balance: text(total),
    normal_balance: text(held.free),
    lock_balance: text(held.frozen),
    btcValuatin: btc,
    usdtValuatin: usdt,
    allBtcValuatin: btc,
    allUsdtValuatin: usdt,
    avgCost: held.cost?.toNumber() ?? null,
    isFiat: 0,
    sort: index + 1,
    depositOpen: 1,
    withdrawOpen: 1,
    innerTransferOpen: 1,
    walletTransactionOpen: 1,
    otcOpen: 0,
    depositMin: Number((1 / price).toPrecision(1)),
    withdraw_min: Number((10 / price).toPrecision(1)),
    withdraw_max: Number((1_000_000 / price).toPrecision(1)),
    feeMin: 0,
    feeMax: Number((50 / price).toPrecision(1)),
    defaultFee: Number((1 / price).toPrecision(1)),
    innerTransferFee: 0,
  };
}

/** All coins of the exchange, also those of which there is nothing. */
export function coinBalances(exchange: Exchange, holdings: Holdings) {
  const priceOf = pricesAt(exchange, exchange.now());
  const { btc, usdt } = valuation(worthOf(holdings, priceOf), priceOf);
  // The list follows the exchange's coins, not the holdings; `of` answers with zeros for a coin
  // that the account has never had.
  const coins = exchange.markets.coins();
  return {
    allCoinMap: Object.fromEntries(
      coins.map((coin, index) => [
        coin.name,
        coinRecord(coin, holdings.of(coin.name), priceOf, index),
      ]),
    ),
    platformCoin: '',
    totalBalance: btc,
    totalBalanceUsdt: usdt,
    totalBalanceUsdc: usdt,
    ...todayProfit(exchange, holdings),
  };
}

/** The coins of all accounts as if they lay in one. */
export function allHoldings(account: Account): Holdings {
  const all = new Holdings();
  for (const wallet of Object.values(walletsOf(account))) {
    for (const [coin, held] of wallet.entries()) {
      // The total goes in as free first, because `freeze` can only take from what is free. Costs
      // are averaged over the wallets by quantity, and a wallet without a known cost leaves the
      // average alone.
      all.add(coin, totalOf(held), held.cost);
      all.freeze(coin, held.frozen);
    }
  }
  return all;
}

export function accountTotals(exchange: Exchange, account: Account) {
  const priceOf = pricesAt(exchange, exchange.now());
  const wallets = walletsOf(account);
  const worth = (kind: WalletKind) => worthOf(wallets[kind], priceOf);
  // The compiler doesn't check that this list is complete: a new `WalletKind` has to be added here
  // too, or the total leaves it out.
  const kinds: WalletKind[] = ['spot', 'futures', 'follow', 'earn'];
  const total = kinds.reduce((sum, kind) => sum.plus(worth(kind)), new Decimal(0));
  // Makes a pair of fields from one worth: `balance` gives `balance` in BTC and `balanceUsdt` in
  // USDT.
  const named = (name: string, usdtWorth: Decimal) => {
    const { btc, usdt } = valuation(usdtWorth, priceOf);
    return { [name]: btc, [`${name}Usdt`]: usdt };
  };
  return {
    ...named('balance', worth('spot')),
    ...named('totalbalance', total),
    ...named('futuresBalance', worth('futures')),
    ...named('earnBalance', worth('earn')),
    ...named('followBalance', worth('follow')),
    ...named('c2cBalance', new Decimal(0)),
    ...named('leverBalance', new Decimal(0)),
  };
}

/** One account for each margin coin; positions come with futures trading. */
export function futuresAssets(exchange: Exchange, account: Account) {
  const { futures } = walletsOf(account);
  const priceOf = pricesAt(exchange, exchange.now());
  // Values all coins of the futures wallet, while the one entry of `accountList` shows just its
  // USDT.
  const { btc, usdt } = valuation(worthOf(futures, priceOf), priceOf);
  const { free, frozen } = futures.of('USDT');
  return {
    accountList: [
      {
        symbol: 'USDT',
        originalCoin: 'USDT',
        coinFullName: 'Tether',
        walletBalance: text(free.plus(frozen)),
        walletBalanceForDisplay: text(free.plus(frozen)),
        totalAmount: text(free.plus(frozen)),
        accountNormal: text(free),
        canUseAmount: text(free),
        availableAmount: text(free),
        availableForOpen: text(free),
        lockAmount: text(frozen),
        unRealizedAmount: '0',
        realizedAmount: '0',
        totalMargin: '0',
        totalMarginRate: '0',
        isolateMargin: '0',
        principal: text(free.plus(frozen)),
        availableBonus: '0',
        occupiedAmount: '0',
        superTrialUnbookedAmount: '0',
      },
    ],
    positionList: [],
    totalBalance: btc,
    totalBalanceUsdt: usdt,
    totalBalanceUsdc: usdt,
    todayProfitLoss: 0,
    todayProfitLossRate: 0,
  };
}

export function earnSummary(exchange: Exchange, account: Account) {
  const priceOf = pricesAt(exchange, exchange.now());
  const { btc, usdt } = valuation(worthOf(walletsOf(account).earn, priceOf), priceOf);
  return { totalAssetInBtc: btc, totalAssetInUsdt: usdt, yesterdayIncome: '0' };
}
