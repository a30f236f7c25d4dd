import { DAY, HOUR } from '@/lib/dates';
import { Decimal } from '@/lib/decimal';
import { type Account, DEMO_PASSWORD } from '../../accounts';
import type { Exchange } from '../../Exchange';
import type { MoveKind } from '../../ledger/MoveKind';
import { priceInUsdt } from '../../ledger/prices';
import type { Scenario } from '../../scenarios/Scenario';
import { futuresAccountOf } from '../futures/FuturesAccount';
import { historyWriter } from './historyWriter';

const HISTORY_USER = { uid: '10000008', email: 'history@tembix.test', nickName: 'History' };

/** Enough for three pages of each type of record, spread over a year. */
const ROUNDS = 26;
const ROUND_INTERVAL_MS = 14 * DAY;

const COINS = ['BTC', 'ETH', 'SOL'] as const;

/** Amounts in USDT that are booked on the spot account in each round. */
const BOOKED_AMOUNTS: readonly (readonly [
  kind: MoveKind,
  amount: number,
  isExcludedFromProfit?: boolean,
])[] = [
  ['invitation reward', 5],
  ['gift', 10, true],
  ['rebate', 1.25],
  ['fee refund', 0.4],
  ['margin transfer', -20, true],
  ['margin transfer', 20, true],
  ['card', -12.5, true],
  ['earn transfer', -50, true],
  ['earn transfer', 50.35, true],
  ['red packet', -8, true],
  ['red packet claim', 3.21, true],
  ['red packet refund', 2, true],
  ['activity', 6.66],
];

function addRound(exchange: Exchange, account: Account, round: number) {
  const { move, pay, trade, transfer } = historyWriter(exchange, account);
  const time = exchange.now() - (ROUNDS - round) * ROUND_INTERVAL_MS;
  const coin = COINS[round % COINS.length] ?? 'BTC';
  const price = priceInUsdt(exchange.markets, coin, time)?.toNumber() ?? 1;
  const toCoins = (dollars: number) => new Decimal((dollars / price).toPrecision(4));
  const dollars = (amount: number) => new Decimal(amount);
  const inDollars = { coin: 'USDT', wallet: 'spot' } as const;

  pay(time, 'DEPOSIT', 'USDT', dollars(1500));
  pay(time + HOUR, 'DEPOSIT', coin, toCoins(400));
  trade(time + 2 * HOUR, coin, toCoins(600));
  transfer(time + 3 * HOUR, 'spot', 'futures', dollars(120));

  const inFutures = { ...inDollars, wallet: 'futures', from: 'free' } as const;
  const gain = dollars(round % 3 === 1 ? -31.4 : 42.75);
  const funding = dollars(round % 2 === 0 ? -0.62 : 0.48);
  const fee = dollars(1.8);
  move(
    time + 5 * HOUR,
    { ...inFutures, kind: 'closeProfit', amount: gain },
    { ...inFutures, kind: 'closingFee', amount: fee.neg(), fee },
    { ...inFutures, kind: 'capitalFee', amount: funding },
  );
  for (const [kind, amount, isExcludedFromProfit = false] of BOOKED_AMOUNTS) {
    move(time + 6 * HOUR, { ...inDollars, kind, isExcludedFromProfit, amount: dollars(amount) });
  }

  pay(time + DAY, 'INNER_IN', 'USDT', dollars(25));
  pay(time + 2 * DAY, 'INNER_OUT', 'USDT', dollars(-15));
  pay(time + 5 * DAY, 'WITHDRAW', 'USDT', dollars(-200), dollars(1));
  transfer(time + 6 * DAY, 'futures', 'spot', dollars(60));
  trade(time + 7 * DAY, coin, toCoins(250).neg());
}

export const assetHistoryScenario: Scenario = {
  name: 'asset history',
  about:
    'Adds history@tembix.test, with the password of the demo account and a year of fund records of every type.',
  begin(exchange) {
    exchange.accounts.endSessions(HISTORY_USER.uid);
    const account = { ...HISTORY_USER, features: new Map() };
    exchange.accounts.add(account, DEMO_PASSWORD);
    futuresAccountOf(exchange, account).isOpened = true;
    for (let round = 0; round < ROUNDS; round++) addRound(exchange, account, round);
  },
};
