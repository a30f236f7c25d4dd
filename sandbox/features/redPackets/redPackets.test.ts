import { afterEach, beforeEach, expect, test } from 'vitest';
import { HOUR } from '@/lib/dates';
import { Decimal } from '@/lib/decimal';
import { beginScenario } from '../../scenarios';
import { startTestExchange, type TestExchange } from '../../testing';

const DEMO = '10000001';
const SECOND = '10000002';
const CODES = { emailValidCode: '', smsValidCode: '' };

let server: TestExchange;

beforeEach(async () => {
  server = await startTestExchange();
});
afterEach(() => server.close());

const ask = (path: string, body: object, uid = DEMO) =>
  server.request(`spot/api/red_packet/${path}`, body, uid);

function emailCode() {
  const { email } = server.exchange().accounts.find(DEMO) ?? { email: '' };
  server.exchange().codes.send(email, '17');
  return server.exchange().codes.validCodes().at(-1)?.code;
}

const create = (order: object) =>
  ask('create', {
    ...CODES,
    coinSymbol: 'USDT',
    amount: '10',
    count: 3,
    packetType: 1,
    emailValidCode: emailCode(),
    validCodeType: 1,
    ...order,
  });

const usdtBalanceOf = (uid: string) => {
  const account = server.exchange().accounts.find(uid);
  if (!account) throw new Error('no account');
  return server.exchange().ledger.balanceOf({ account, wallet: 'spot', coin: 'USDT' }).free;
};

test('pays one share to each user and refunds the rest after a day, exact to the last digit', async () => {
  const before = usdtBalanceOf(DEMO);
  const { data } = await create({});
  expect(usdtBalanceOf(DEMO)).toEqual(before.minus(10));
  const { passphrase } = data;

  const claims = await Promise.all([
    ask('claim', { passphrase }, SECOND),
    ask('claim', { passphrase }, SECOND),
  ]);
  expect(claims.map(({ code }) => code).sort()).toEqual(['0', '35002']);
  const ownClaim = await ask('claim', { passphrase });
  const claimed = claims.find(({ code }) => code === '0').data.amount;
  const unclaimed = new Decimal(10).minus(claimed).minus(ownClaim.data.amount);

  server.exchange().clock.advance(25 * HOUR);
  expect(usdtBalanceOf(DEMO)).toEqual(before.minus(claimed));
  const [record] = (await ask('records', { recordType: 'send' })).data.sendRecords;
  expect(record).toMatchObject({ amount: '10', status: 2, refundedAmount: unclaimed.toString() });
  expect((await ask('claim', { passphrase }, SECOND)).code).toBe('35002');
});

test('takes only the part of the amount that can be split into equal shares', async () => {
  const before = usdtBalanceOf(DEMO);
  expect((await create({ packetType: 2 })).data.amount).toBe('9.99');
  expect(usdtBalanceOf(DEMO)).toEqual(before.minus('9.99'));
});

test.each([
  [{ amount: '0.02' }, '35006'],
  [{ amount: '999999' }, '31010'],
  [{ amount: '500.01' }, 'LARGE_PACKET_CONFIRMATION_REQUIRED'],
  [{ amount: '500' }, '0'],
  [{ emailValidCode: '000000' }, '10212'],
])('for a red packet with %o, returns code %s', async (order, code) =>
  expect((await create(order)).code).toBe(code),
);

test('refuses claims after ten wrong passphrases, and all red packets while withdrawals are paused', async () => {
  const { passphrase } = (await create({})).data;
  for (let guess = 0; guess < 10; guess++) await ask('preview', { passphrase: `${guess}` }, SECOND);
  expect((await ask('claim', { passphrase }, SECOND)).code).toBe('35005');
  beginScenario(server.exchange(), 'withdrawals paused', {});
  expect((await ask('claim', { passphrase })).code).toBe('101169');
  expect((await create({})).code).toBe('101169');
});
