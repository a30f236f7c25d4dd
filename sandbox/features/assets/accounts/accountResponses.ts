/*
 * Builds the balance responses of an account: one with a record for each coin of the exchange, and
 * one with only the totals of each wallet. Holdings, prices and worth are calculated elsewhere
 * from the ledger. The code here combines them with limits, fees, network status and today's
 * profit, and formats them. Nothing is stored, so each call reflects the current state.
 */
import type { Account } from '../../../accounts';
import type { Exchange } from '../../../Exchange';
import { inLanguage, type ServerText } from '../../../http/inLanguage';
import type { SignedInCall } from '../../../http/route';
import { averageCost, totalOf, WALLETS, type WalletKind } from '../../../ledger/Ledger';
import { type PriceOf, pricesAt } from '../../../ledger/prices';
import { ZERO } from '../../../ledger/sumOf';
import type { Coin } from '../../../markets/coins';
import { isCoinOpen } from '../../networks/findOpenNetworks';
import { dollarsToCoins } from '../../networks/networks';
import { canBeSentToUsers, paymentFee } from '../../withdrawals/fees';
import { todayProfit } from './dayProfits';
import { holdingsIn, moneyText, sumWorth, type ValuedHolding, worthOf } from './worth';

/**
 * Stands in for coins that the account doesn't hold, so that they are listed with zeros.
 */
const EMPTY_HOLDING: ValuedHolding = { free: ZERO, frozen: ZERO, btc: ZERO, usdt: ZERO };

const WITHDRAWAL_NOTES: Readonly<Record<string, ServerText>> = {
  XRP: {
    en: 'New XRP addresses have to receive 10 XRP at least.',
    zh: '新的 XRP 地址首次至少需转入 10 XRP。',
  },
};

function coinRecord(coin: Coin, holding: ValuedHolding, priceOf: PriceOf) {
  const { name, fullName } = coin;
  const total = totalOf(holding).toString();
  // The holding is already summed over the requested wallets, so the `all` fields repeat the same
  // values.
  const [btc, usdt] = [moneyText(holding.btc), moneyText(holding.usdt)];
  // A price of zero would make the fees below infinite, so 1 replaces it. The fees are rounded to
  // one significant digit: at a price of 30000, `feeMax` is 50 / 30000 = 0.00167, which becomes
  // 0.002.
  const price = priceOf(name).toNumber() || 1;
  return {
    coinName: name,
    fullName,
    allBalance: total,
    total_balance: total,
    normal_balance: holding.free.toString(),
    lock_balance: holding.frozen.toString(),
    btcValuatin: btc,
    usdtValuatin: usdt,
    allBtcValuatin: btc,
    allUsdtValuatin: usdt,
    isFiat: 0,
    innerTransferOpen: Number(canBeSentToUsers(name)),
    walletTransactionOpen: 1,
    otcOpen: 0,
    depositMin: Number(dollarsToCoins(coin, 1)),
    withdraw_min: Number(dollarsToCoins(coin, 10)),
    withdraw_max: Number(dollarsToCoins(coin, 1_000_000)),
    feeMin: 0,
    feeMax: Number((50 / price).toPrecision(1)),
    defaultFee: Number((1 / price).toPrecision(1)),
    innerTransferFee: paymentFee(name).toNumber(),
  };
}

/** Returns all coins of the exchange, also those with a balance of zero. */
export function coinBalances(call: SignedInCall, wallets: readonly WalletKind[]) {
  const { exchange, account } = call;
  // Coins without a note get an empty text in either language.
  const noteOf = (coin: string) => inLanguage(call, WITHDRAWAL_NOTES[coin] ?? { en: '', zh: '' });
  const priceOf = pricesAt(exchange, exchange.now());
  const holdings = holdingsIn(exchange, account, wallets);
  // Sums the values of the coins, which are already rounded down, so the totals match the sum of
  // the displayed records.
  const { btc, usdt } = sumWorth(holdings.values());
  const records = exchange.ledger
    .recordsOf(account)
    .filter(({ wallet }) => wallets.includes(wallet));
  // A coin without an average cost is reported as `null` below, which differs from a cost of zero.
  const costOf = (name: string) => averageCost(records.filter(({ coin }) => coin === name));
  const today = todayProfit(exchange, account, wallets);
  // `sort` starts at 1 and follows the order of the markets. The USDC total repeats the USDT value
  // without a conversion.
  return {
    allCoinMap: Object.fromEntries(
      exchange.markets.coins().map((coin, index) => [
        coin.name,
        {
          ...coinRecord(coin, holdings.get(coin.name) ?? EMPTY_HOLDING, priceOf),
          depositOpen: Number(isCoinOpen(exchange, 'deposit', coin.name)),
          withdrawOpen: Number(isCoinOpen(exchange, 'withdraw', coin.name)),
          avgCost: costOf(coin.name)?.toNumber() ?? null,
          symbol_withdraw_msg: noteOf(coin.name),
          sort: index + 1,
        },
      ]),
    ),
    platformCoin: '',
    totalBalance: moneyText(btc),
    totalBalanceUsdt: moneyText(usdt),
    totalBalanceUsdc: moneyText(usdt),
    todayProfitLoss: today.profit,
    todayProfitRate: today.rate,
  };
}

export function accountTotals(exchange: Exchange, account: Account) {
  // Makes two fields from one name: `balance` gives `balance` in BTC and `balanceUsdt` in USDT.
  // Changing a name therefore changes both keys of the response.
  const valueFields = (name: string, wallets: readonly WalletKind[]) => {
    // An empty list of wallets has no holdings, so both sums stay zero and are returned as
    // `0.00000000`.
    const { btc, usdt } = worthOf(exchange, account, wallets);
    return { [name]: moneyText(btc), [`${name}Usdt`]: moneyText(usdt) };
  };
  return {
    ...valueFields('balance', ['spot']),
    ...valueFields('totalbalance', WALLETS),
    ...valueFields('futuresBalance', ['futures']),
    ...valueFields('earnBalance', ['earn']),
    ...valueFields('followBalance', ['copying']),
    // The sandbox has neither P2P nor margin accounts, so these values are always zero.
    ...valueFields('c2cBalance', []),
    ...valueFields('leverBalance', []),
  };
}
