import { afterEach, beforeEach, expect, test } from 'vitest';
import { Decimal } from '@/lib/decimal';
import type { Account } from '../../accounts';
import { startTestExchange, type TestExchange } from '../../testing';
import { IdentityReview, setIdentityReview } from '../identity/identityOf';
import { setInviter } from './friends';
import { payDueRewards, rewardsOf } from './rewards';

let server: TestExchange;

beforeEach(async () => {
  server = await startTestExchange();
});
afterEach(() => server.close());

test('pays rewards to a friend who meets all conditions, and to the three inviters above them, only once', async () => {
  const exchange = server.exchange();
  const people = ['A', 'B', 'C', 'D'].map((name, index): Account => {
    const uid = String(40_000_000 + index);
    const account = { uid, email: `${name}@tembix.test`, nickName: name, features: new Map() };
    exchange.accounts.add(account, uid);
    return account;
  });
  people.slice(1).forEach((friend, index) => {
    const inviter = people[index];
    if (inviter) setInviter(exchange, friend, inviter);
  });
  const friend = people[3] as Account;
  const paidAmounts = () =>
    people.map((account) => rewardsOf(exchange, account).map(({ amount }) => String(amount)));

  const deposit = { account: friend, wallet: 'spot', coin: 'USDT', kind: 'deposit' } as const;
  exchange.ledger.move({ ...deposit, amount: new Decimal(500) });
  setIdentityReview(exchange, friend, IdentityReview.passed);
  payDueRewards(exchange);
  expect(paidAmounts()).toEqual([[], [], [], []]);

  const order = { symbol: 'BTCUSDT', side: 'BUY', type: 2, volume: '200' };
  expect((await server.request('spot/api/order/create', order, friend.uid)).code).toBe('0');
  payDueRewards(exchange);
  payDueRewards(exchange);
  expect(paidAmounts()).toEqual([['1'], ['3'], ['10'], ['5']]);

  const { data } = await server.request(
    'spot/api/invitation/publicConfig',
    {},
    people[0]?.uid ?? '',
  );
  expect(data).toMatchObject({
    inviteUserDirectCount: '1',
    inviteUserSubOneCount: '1',
    inviteUserSubTwoCount: '1',
    inviteRewardUsdtSum: '1',
  });
});
