import { Decimal } from '@/lib/decimal';
import { type Account, DEMO_PASSWORD } from '../../accounts';
import type { Exchange } from '../../Exchange';
import type { Move } from '../../ledger/Ledger';
import { priceInDollars } from '../../ledger/prices';
import { DAY, HOUR } from '../../markets/PricePath';
import type { Scenario } from '../../scenarios/Scenario';
import { deskOf } from '../futures/Desk';
import { profileOf } from '../session';
import { accountState } from '../state';
import type { FundDetails } from './fundDetails';

const OWNER = { uid: '10000008', email: 'history@tembix.test', nickName: 'History' };

/** Three pages of each kind of record, over a year. */
const ROUNDS = 26;
const PAUSE = 14 * DAY;

/** Deposits, withdrawals and payments that nobody has made by hand. */
export const pastDetailsOf = accountState('past funds', () => [] as FundDetails[]);

const COINS = ['BTC', 'ETH', 'SOL'] as const;

/** What comes in and what leaves each time, in USDT. */
const SUMS: readonly (readonly [kind: string, amount: number, isPayment?: boolean])[] = [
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

const PAST = {
  DEPOSIT: { kind: 'deposit', state: 1, addressTo: 'TQ5pUuNxPz9LhBq3m7sYkVfWc2RdE8aJ4X' },
  WITHDRAW: { kind: 'withdrawal', state: 5, addressTo: 'TVj7RNVHy6thbM7BWdSe9G6gXwKhjhdNZS' },
  INNER_IN: { kind: 'payment in', state: 1, nickname: 'Second', counterpartyUid: 10000002 },
  INNER_OUT: { kind: 'payment out', state: 1, nickname: 'Second', counterpartyUid: 10000002 },
} as const;

function makeHistory(exchange: Exchange, account: Account) {
  const { ledger, markets, now } = exchange;
  const begin = now() - ROUNDS * PAUSE;
  const move = (time: number, ...moves: Omit<Move, 'account' | 'time'>[]) =>
    ledger.move(...moves.map((one) => ({ ...one, account, time })));

  const pay = (
    time: number,
    recordType: keyof typeof PAST,
    coin: string,
    sum: string,
    cost = '0',
  ) => {
    const { kind, state, ...known } = PAST[recordType];
    const [amount, fee] = [new Decimal(sum), new Decimal(cost)];
    const details = pastDetailsOf(exchange, account);
    const reference = `past ${details.length}`;
    move(time, {
      wallet: 'spot',
      coin,
      kind,
      reference,
      amount: amount.minus(fee),
      fee,
      isPayment: true,
    });
    const isOnChain = 'addressTo' in known;
    details.push({
      reference,
      id: 900_000 + details.length,
      recordType,
      time,
      coin,
      amount,
      fee,
      state,
      fields: {
        ...known,
        ...(isOnChain && {
          txid: `${'4f8a1c9e7b2d'.repeat(5)}${String(details.length).padStart(4, '0')}`,
          displayChainName: 'TRC20',
          confirmations: 20,
          walletTimestamp: time + 6 * 60_000,
        }),
      },
    });
  };

  const trade = (time: number, coin: string, quantity: Decimal) => {
    const price = priceInDollars(markets, coin, time) ?? new Decimal(1);
    const money = quantity.times(price).toDecimalPlaces(6);
    const fee = quantity.abs().times('0.001');
    const shared = { wallet: 'spot', kind: 'spot trade' } as const;
    const feeInMoney = money.abs().times('0.001');
    if (quantity.gt(0)) {
      move(
        time,
        { ...shared, coin: 'USDT', amount: money.neg() },
        { ...shared, coin, amount: quantity.minus(fee), fee, cost: price },
      );
    } else {
      move(
        time,
        { ...shared, coin, amount: quantity },
        { ...shared, coin: 'USDT', amount: money.neg().minus(feeInMoney), fee: feeInMoney },
      );
    }
  };

  const transfer = (time: number, amount: number) =>
    move(
      time,
      ...(['spot', 'futures'] as const)
        .map((wallet, index) => ({
          wallet,
          coin: 'USDT',
          kind: 'transfer',
          isPayment: true,
          amount: new Decimal(index === 0 ? -amount : amount),
        }))
        .sort((one, other) => one.amount.cmp(other.amount)),
    );

  for (let round = 0; round < ROUNDS; round++) {
    const time = begin + round * PAUSE;
    const coin = COINS[round % COINS.length] ?? 'BTC';
    const price = priceInDollars(markets, coin, time)?.toNumber() ?? 1;
    const worth = (dollars: number) => (dollars / price).toPrecision(4);
    pay(time, 'DEPOSIT', 'USDT', '1500');
    pay(time + HOUR, 'DEPOSIT', coin, worth(400));
    trade(time + 2 * HOUR, coin, new Decimal(worth(600)));
    transfer(time + 3 * HOUR, 120);
    for (const [kind, sign] of [
      ['closeProfit', round % 3 === 1 ? -31.4 : 42.75],
      ['tradeFee', -1.8],
      ['capitalFee', round % 2 === 0 ? -0.62 : 0.48],
    ] as const) {
      const amount = new Decimal(sign);
      const fee = kind === 'tradeFee' ? { fee: amount.neg() } : {};
      move(time + 5 * HOUR, {
        wallet: 'futures',
        coin: 'USDT',
        kind,
        amount,
        from: 'free',
        ...fee,
      });
    }
    for (const [kind, sum, isPayment = false] of SUMS) {
      move(time + 6 * HOUR, {
        wallet: 'spot',
        coin: 'USDT',
        kind,
        isPayment,
        amount: new Decimal(sum),
      });
    }
    pay(time + DAY, 'INNER_IN', 'USDT', '25');
    pay(time + 2 * DAY, 'INNER_OUT', 'USDT', '-15');
    pay(time + 5 * DAY, 'WITHDRAW', 'USDT', '-200', '1');
    transfer(time + 6 * DAY, -60);
    trade(time + 7 * DAY, coin, new Decimal(worth(250)).neg());
  }
}

export const historyScenario: Scenario = {
  name: 'asset history',
  about: 'history@tembix.test, with the usual password, has a year of every kind of fund record.',
  begin(exchange) {
    exchange.accounts.expireAll(OWNER.uid);
    const account = { ...OWNER, features: new Map() };
    exchange.accounts.add(account, DEMO_PASSWORD);
    profileOf(exchange, account).openContract = 1;
    deskOf(exchange, account).isOpened = true;
    makeHistory(exchange, account);
  },
};
