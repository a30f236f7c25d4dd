import { expect, it } from 'vitest';
import { Decimal } from '@/lib/decimal';
import { Exchange } from '../Exchange';
import { averageCost, totalOf } from './Ledger';

const NOW = Date.UTC(2026, 4, 20, 12);

function exchangeWithAccount() {
  const exchange = new Exchange({ now: () => NOW });
  const account = { uid: '7', email: 'new@tembix.test', nickName: 'New', features: new Map() };
  exchange.accounts.add(account, 'Secret2026');
  const walletCoin = (coin: string) => ({ account, wallet: 'spot', coin }) as const;
  const give = (coin: string, amount: number, cost?: number) =>
    exchange.ledger.move({
      ...walletCoin(coin),
      amount: new Decimal(amount),
      kind: 'gift',
      ...(cost && { cost: new Decimal(cost) }),
    });
  return { ...exchange, exchange, account, walletCoin, give };
}

it('makes all moves of a transaction or none, and records each of them', () => {
  const { ledger, account, walletCoin, give } = exchangeWithAccount();
  give('USDT', 100);
  const buy = (dollars: number) =>
    ledger.move(
      { ...walletCoin('BTC'), amount: new Decimal('0.001'), kind: 'spot trade' },
      { ...walletCoin('USDT'), amount: new Decimal(-dollars), kind: 'spot trade' },
    );
  expect(() => buy(100.01)).toThrow('Insufficient');
  expect(totalOf(ledger.balanceOf(walletCoin('BTC'))).toNumber()).toBe(0);
  expect(ledger.recordsOf(account)).toHaveLength(1);
  buy(100);
  expect(
    ledger
      .recordsOf(account)
      .map(({ coin, amount, balance }) => `${coin} ${amount} leaves ${balance}`),
  ).toEqual(['USDT 100 leaves 100', 'BTC 0.001 leaves 0.001', 'USDT -100 leaves 0']);
});

it('spends frozen money only on request, and releases the rest', () => {
  const { ledger, walletCoin, give } = exchangeWithAccount();
  give('USDT', 100);
  ledger.freeze(walletCoin('USDT'), new Decimal(80));
  const spend = (amount: number, from: 'available' | 'frozen' = 'available') =>
    ledger.move({ ...walletCoin('USDT'), amount: new Decimal(-amount), kind: 'spot trade', from });
  expect(() => spend(21)).toThrow('Insufficient');
  expect(() => ledger.freeze(walletCoin('USDT'), new Decimal(21))).toThrow('Insufficient');
  expect(() => spend(81, 'frozen')).toThrow('frozen');
  spend(50, 'frozen');
  ledger.release(walletCoin('USDT'), new Decimal(30));
  expect(ledger.available(walletCoin('USDT')).toNumber()).toBe(50);
});

it('averages the cost of incoming coins, and ignores outgoing ones', () => {
  const { ledger, account, walletCoin, give } = exchangeWithAccount();
  give('BTC', 1, 60_000);
  give('BTC', 1, 70_000);
  ledger.move({ ...walletCoin('BTC'), amount: new Decimal(-1), kind: 'withdrawal' });
  const records = ledger.recordsOf(account);
  expect(averageCost(records)?.toNumber()).toBe(65_000);
  if (records[1]) records[1].cost = new Decimal(50_000);
  expect(averageCost(records)?.toNumber()).toBe(55_000);
});
