import { divideDecimals } from '@/lib/decimal';
import { inLanguage } from '../../http/inLanguage';
import { decimalField, textField } from '../../http/readBody';
import { refusals } from '../../http/refusals';
import type { SignedInCall } from '../../http/route';
import { averageCost, totalOf } from '../../ledger/Ledger';
import { priceInUsdt, pricesAt } from '../../ledger/prices';
import { ZERO } from '../../ledger/sumOf';
import { futuresAccountRecords } from '../futures/account/accountRecord';
import { futuresAccountOf } from '../futures/FuturesAccount';
import { fundDetailsOf } from '../records/fundDetails';
import { spentCoin } from '../spot/SpotOrder';
import { spotOrdersOf } from '../spot/SpotOrders';
import { holdingsIn, moneyText, roundMoneyDown } from './accounts/worth';

const spotWalletCoin = ({ account, body }: SignedInCall) =>
  ({ account, wallet: 'spot', coin: textField(body, 'coinSymbol') }) as const;

export function spotCoinDetails(call: SignedInCall) {
  const { exchange, account } = call;
  const walletCoin = spotWalletCoin(call);
  const balance = exchange.ledger.balanceOf(walletCoin);
  const total = totalOf(balance);
  const usdt = holdingsIn(exchange, account, ['spot']).get(walletCoin.coin)?.usdt ?? ZERO;
  return {
    totalBalance: total.toNumber(),
    lockBalance: balance.frozen.toNumber(),
    normalBalance: balance.free.toNumber(),
    totalBalanceUsd: usdt.toNumber(),
    unavailableBalance: balance.frozen.toString(),
    totalBalanceV2: total.toString(),
    lockBalanceV2: balance.frozen.toString(),
    normalBalanceV2: balance.free.toString(),
    totalBalanceUsdV2: moneyText(usdt),
  };
}

const REASONS = {
  order: { en: 'Open orders', zh: '挂单冻结' },
  withdraw: { en: 'Withdrawals', zh: '提现冻结' },
  other: { en: 'Other', zh: '其他冻结' },
};

const FINAL_WITHDRAWAL_STATES = [2, 4, 5, 6];

/**
 * Returns the reasons why part of a coin's balance is unavailable. Their amounts add up to the
 * unavailable balance.
 */
export function unavailableParts(call: SignedInCall) {
  const { exchange, account } = call;
  const walletCoin = spotWalletCoin(call);
  const { frozen } = exchange.ledger.balanceOf(walletCoin);
  const inOrders = spotOrdersOf(exchange)
    .ordersOf(account.uid)
    .filter((order) => order.isOpen && spentCoin(order) === walletCoin.coin)
    .reduce((sum, order) => sum.plus(order.frozen), ZERO);
  const rest = frozen.minus(inOrders);
  const isWithdrawing = fundDetailsOf(exchange, account).some(
    ({ recordType, coin, state }) =>
      recordType === 'WITHDRAW' &&
      coin === walletCoin.coin &&
      !FINAL_WITHDRAWAL_STATES.includes(state),
  );
  const parts = [
    ['order', inOrders],
    [isWithdrawing ? 'withdraw' : 'other', rest],
  ] as const;
  return parts
    .filter(([, amount]) => amount.gt(0))
    .map(([type, amount]) => ({
      type,
      typeDesc: inLanguage(call, REASONS[type]),
      amount: amount.toString(),
    }));
}

export function futuresCoinDetails({ exchange, account, body }: SignedInCall) {
  const coin = textField(body, 'coinSymbol');
  const { accountList } = futuresAccountRecords(futuresAccountOf(exchange, account));
  const coinAccount = accountList.find(({ symbol }) => symbol === coin);
  const price = pricesAt(exchange, exchange.now())(coin);
  const worth = (amount: string | undefined) => roundMoneyDown(price.times(amount ?? 0)).toNumber();
  return {
    totalBalance: Number(coinAccount?.totalAmount ?? 0),
    lockBalance: Number(coinAccount?.lockAmount ?? 0),
    normalBalance: Number(coinAccount?.availableAmount ?? 0),
    totalBalanceUsd: worth(coinAccount?.totalAmount),
    experienceGold: Number(coinAccount?.availableBonus ?? 0),
    unrealizedProfitAmount: Number(coinAccount?.unRealizedAmount ?? 0),
    unrealizedProfitAmountUsd: worth(coinAccount?.unRealizedAmount),
  };
}

/**
 * Returns price, average cost and profit of a coin in the spot account. Expects `{ "symbol":
 * "BTCUSDT" }`.
 */
export function incomeAnalysis({ exchange, account, body }: SignedInCall) {
  const coin = textField(body, 'symbol').replace(/USDT$/, '');
  const price = priceInUsdt(exchange.markets, coin, exchange.now());
  const records = exchange.ledger
    .recordsOf(account)
    .filter((record) => record.wallet === 'spot' && record.coin === coin);
  const cost = averageCost(records);
  const balance = totalOf(exchange.ledger.balanceOf({ account, wallet: 'spot', coin }));
  if (!price || !cost || balance.isZero()) return price && { curPrice: price.toNumber() };
  const gain = price.minus(cost);
  return {
    curPrice: price.toNumber(),
    avgCost: cost.toDecimalPlaces(10).toNumber(),
    incomeAmount: roundMoneyDown(gain.times(balance)).toNumber(),
    incomeRate: divideDecimals(gain, cost).toDecimalPlaces(6).toNumber(),
  };
}

/**
 * Corrects the purchase price of the latest deposit of exactly this amount. Expects `{ "symbol":
 * "BTC", "price": 61000, "volume": 0.5 }`.
 */
export function correctDepositPrice({ exchange, account, body }: SignedInCall) {
  const [price, volume] = [decimalField(body, 'price'), decimalField(body, 'volume')];
  const coin = textField(body, 'symbol');
  const deposit = exchange.ledger
    .recordsOf(account)
    .findLast(
      (record) =>
        record.wallet === 'spot' &&
        record.kind === 'deposit' &&
        record.coin === coin &&
        record.amount.eq(volume),
    );
  if (!deposit) throw refusals.noSuchDeposit();
  deposit.cost = price;
  return null;
}

const YEARS = 3;

/** Returns the coins that are suggested to users without assets. */
export function recommendedCoins({ exchange }: SignedInCall) {
  const now = exchange.now();
  const start = new Date(now);
  start.setUTCFullYear(start.getUTCFullYear() - YEARS);
  const priceAt = (coin: string, time: number) => pricesAt(exchange, time)(coin);
  const price = priceAt('BTC', now);
  const before = priceAt('BTC', start.getTime());
  const change = divideDecimals(price.minus(before).times(100), before);
  return [
    ...['USDT', 'USDC'].map((symbol) => ({
      symbol,
      icon: '',
      latestPrice: priceAt(symbol, now).toString(),
      showChangeRate: false,
    })),
    {
      symbol: 'BTC',
      icon: '',
      latestPrice: price.toString(),
      showChangeRate: true,
      changeRate: change.toFixed(2),
      changeRateYears: YEARS,
    },
  ];
}
