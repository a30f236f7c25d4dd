import type { Account } from '../../../accounts';
import type { Exchange } from '../../../Exchange';
import { inLanguage, type ServerText } from '../../../http/inLanguage';
import type { SignedInCall } from '../../../http/route';
import { averageCost, totalOf, WALLETS, type WalletKind } from '../../../ledger/Ledger';
import { type PriceOf, pricesAt } from '../../../ledger/prices';
import { ZERO } from '../../../ledger/sumOf';
import type { Coin } from '../../../markets/coins';
import { isOpen } from '../../networks/findOpenNetworks';
import { limitInCoins } from '../../networks/networks';
import { canBeSentToUsers, paymentFee } from '../../withdrawals/fees';
import { todayProfit } from './dayProfits';
import { holdingsIn, moneyText, sumWorth, type ValuedHolding, worthOf } from './worth';

const NOTHING: ValuedHolding = { free: ZERO, frozen: ZERO, btc: ZERO, usdt: ZERO };

const WITHDRAWAL_NOTES: Readonly<Record<string, ServerText>> = {
  XRP: {
    en: 'New XRP addresses have to receive 10 XRP at least.',
    zh: '新的 XRP 地址首次至少需转入 10 XRP。',
  },
};

function coinRecord(coin: Coin, held: ValuedHolding, priceOf: PriceOf) {
  const { name, fullName } = coin;
  const total = totalOf(held).toString();
  const [btc, usdt] = [moneyText(held.btc), moneyText(held.usdt)];
  const price = priceOf(name).toNumber() || 1;
  return {
    coinName: name,
    fullName,
    allBalance: total,
    total_balance: total,
    normal_balance: held.free.toString(),
    lock_balance: held.frozen.toString(),
    btcValuatin: btc,
    usdtValuatin: usdt,
    allBtcValuatin: btc,
    allUsdtValuatin: usdt,
    isFiat: 0,
    innerTransferOpen: Number(canBeSentToUsers(name)),
    walletTransactionOpen: 1,
    otcOpen: 0,
    depositMin: Number(limitInCoins(coin, 1)),
    withdraw_min: Number(limitInCoins(coin, 10)),
    withdraw_max: Number(limitInCoins(coin, 1_000_000)),
    feeMin: 0,
    feeMax: Number((50 / price).toPrecision(1)),
    defaultFee: Number((1 / price).toPrecision(1)),
    innerTransferFee: paymentFee(name).toNumber(),
  };
}

/** Returns all coins of the exchange, also those with a balance of zero. */
export function coinBalances(call: SignedInCall, wallets: readonly WalletKind[]) {
  const { exchange, account } = call;
  const noteOf = (coin: string) => inLanguage(call, WITHDRAWAL_NOTES[coin] ?? { en: '', zh: '' });
  const priceOf = pricesAt(exchange, exchange.now());
  const holdings = holdingsIn(exchange, account, wallets);
  const { btc, usdt } = sumWorth(holdings.values());
  const records = exchange.ledger
    .recordsOf(account)
    .filter(({ wallet }) => wallets.includes(wallet));
  const costOf = (name: string) => averageCost(records.filter(({ coin }) => coin === name));
  const today = todayProfit(exchange, account, wallets);
  return {
    allCoinMap: Object.fromEntries(
      exchange.markets.coins().map((coin, index) => [
        coin.name,
        {
          ...coinRecord(coin, holdings.get(coin.name) ?? NOTHING, priceOf),
          depositOpen: Number(isOpen(exchange, 'deposit', coin.name)),
          withdrawOpen: Number(isOpen(exchange, 'withdraw', coin.name)),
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
  const named = (name: string, wallets: readonly WalletKind[]) => {
    const { btc, usdt } = worthOf(exchange, account, wallets);
    return { [name]: moneyText(btc), [`${name}Usdt`]: moneyText(usdt) };
  };
  return {
    ...named('balance', ['spot']),
    ...named('totalbalance', WALLETS),
    ...named('futuresBalance', ['futures']),
    ...named('earnBalance', ['earn']),
    ...named('followBalance', ['copying']),
    ...named('c2cBalance', []),
    ...named('leverBalance', []),
  };
}
