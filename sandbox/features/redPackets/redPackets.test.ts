import { afterEach, beforeEach, expect, test } from 'vitest';
import { HOUR } from '@/lib/dates';
import { Decimal } from '@/lib/decimal';
import { refusals } from '../../http/refusals';
import { beginScenario } from '../../scenarios';
import { startTestExchange, type TestExchange } from '../../testing';

const DEMO_ACCOUNT = '10000001';
const SECOND_ACCOUNT = '10000002';
const EXPIRED = 2;
const WITHDRAWALS_PAUSED = '101169';
const CODES = { emailValidCode: '', smsValidCode: '' };

let server: TestExchange;

beforeEach(async () => {
  server = await startTestExchange();
});
afterEach(() => server.close());

const request = (path: string, body: object, uid = DEMO_ACCOUNT) =>
  server.request(`spot/api/red_packet/${path}`, body, uid);

function emailCode() {
  const { email } = server.exchange().accounts.find(DEMO_ACCOUNT) ?? { email: '' };
  server.exchange().codes.send(email, '17');
  return server.exchange().codes.validCodes().at(-1)?.code;
}

const create = (fields: object) =>
  request('create', {
    ...CODES,
    coinSymbol: 'USDT',
    amount: '10',
    count: 3,
    packetType: 1,
    emailValidCode: emailCode(),
    validCodeType: 1,
    ...fields,
  });

const usdtBalanceOf = (uid: string) => {
  const account = server.exchange().accounts.find(uid);
  if (!account) throw new Error(`There is no account ${uid}`);
  return server.exchange().ledger.balanceOf({ account, wallet: 'spot', coin: 'USDT' }).free;
};

test('pays one share to each user and refunds the rest after a day, exact to the last digit', async () => {
  const before = usdtBalanceOf(DEMO_ACCOUNT);
  const { data } = await create({});
  expect(usdtBalanceOf(DEMO_ACCOUNT)).toEqual(before.minus(10));
  const { passphrase } = data;

  const claims = await Promise.all([
    request('claim', { passphrase }, SECOND_ACCOUNT),
    request('claim', { passphrase }, SECOND_ACCOUNT),
  ]);
  expect(claims.map(({ code }) => code).sort()).toEqual([
    '0',
    refusals.packetClaimedAlready().code,
  ]);
  const ownClaim = await request('claim', { passphrase });
  const claimed = claims.find(({ code }) => code === '0').data.amount;
  const unclaimed = new Decimal(10).minus(claimed).minus(ownClaim.data.amount);

  server.exchange().clock.advance(25 * HOUR);
  expect(usdtBalanceOf(DEMO_ACCOUNT)).toEqual(before.minus(claimed));
  const [record] = (await request('records', { recordType: 'send' })).data.sendRecords;
  expect(record).toMatchObject({
    amount: '10',
    status: EXPIRED,
    refundedAmount: unclaimed.toString(),
  });
  expect((await request('claim', { passphrase }, SECOND_ACCOUNT)).code).toBe(
    refusals.packetClaimedAlready().code,
  );
});

test('takes only the part of the amount that can be split into equal shares', async () => {
  const before = usdtBalanceOf(DEMO_ACCOUNT);
  expect((await create({ packetType: 2 })).data.amount).toBe('9.99');
  expect(usdtBalanceOf(DEMO_ACCOUNT)).toEqual(before.minus('9.99'));
});

test.each([
  ['an amount that is too small', { amount: '0.02' }, refusals.packetTooSmall],
  ['more than the balance', { amount: '999999' }, refusals.insufficientBalance],
  ['more than 500 USDT without a confirmation', { amount: '500.01' }, refusals.packetTooLarge],
  ['a wrong verification code', { emailValidCode: '000000' }, refusals.wrongCode],
])('refuses a red packet with %s', async (_what, fields, refusal) =>
  expect((await create(fields)).code).toBe(refusal().code),
);

test('needs no confirmation for a red packet of 500 USDT', async () =>
  expect((await create({ amount: '500' })).code).toBe('0'));

test('refuses claims after ten wrong passphrases, and all red packets while withdrawals are paused', async () => {
  const { passphrase } = (await create({})).data;
  for (let guess = 0; guess < 10; guess++)
    await request('preview', { passphrase: `${guess}` }, SECOND_ACCOUNT);
  expect((await request('claim', { passphrase }, SECOND_ACCOUNT)).code).toBe(
    refusals.tooManyPassphrases().code,
  );
  beginScenario(server.exchange(), 'withdrawals paused', {});
  expect((await request('claim', { passphrase })).code).toBe(WITHDRAWALS_PAUSED);
  expect((await create({})).code).toBe(WITHDRAWALS_PAUSED);
});
