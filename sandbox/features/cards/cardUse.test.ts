import { afterAll, beforeEach, expect, test } from 'vitest';
import { toDecimalOrZero } from '@/lib/decimal';
import { beginScenario } from '../../scenarios';
import { startTestExchange } from '../../testing';

const server = await startTestExchange({ now: () => Date.UTC(2026, 4, 20, 8) });
beforeEach(() => server.reset());
afterAll(() => server.close());

const path = (name: string) => `funding/api/rededi/v2/user/${name}`;
const ask = (name: string, body: object, uid?: string) => server.requestData(path(name), body, uid);
const codeOf = async (name: string, body: object) => (await server.request(path(name), body)).code;
const begin = (name: string, options = {}) => beginScenario(server.exchange(), name, options);
const pass = (seconds: number) => server.exchange().clock.advance(seconds * 1000);

/** Returns the email code, the only verification that this account needs. */
function proof() {
  const { codes } = server.exchange();
  const sent = () => codes.validCodes().find(({ purpose }) => purpose === '70');
  if (!sent()) codes.send('demo@tembix.test', '70');
  return { emailCode: sent()?.code, validCodeType: 1 };
}

const cards = async () => (await ask('cardList', { pageNum: 1, pageSize: 20 })).records;

async function cardIn(...states: string[]) {
  begin('payment cards', { states });
  const [card] = await cards();
  return card;
}

async function merchant(request: object) {
  const answer = await fetch(`${server.url}/sandbox/card-payment`, {
    method: 'POST',
    headers: { 'content-type': 'application/json' },
    body: JSON.stringify(request),
  });
  return (await answer.json()).data;
}

const held = () => {
  const account = server.exchange().accounts.find('10000001');
  if (!account) throw new Error('no account');
  const { free, frozen } = server
    .exchange()
    .ledger.balanceOf({ account, wallet: 'spot', coin: 'USDT' });
  return [free, frozen].map(String);
};

const page = (cardNo: string, more = {}) => ({ cardNo, pageNum: 1, pageSize: 100, ...more });
const payments = async (cardNo: string, more = {}) =>
  (await ask('cardAuthTransaction', page(cardNo, more))).records;
const topUps = async (cardNo: string, more = {}) =>
  (await ask('cardRechargeRecordList', page(cardNo, more))).records;

const topUp = (cardNo: string, more = {}) =>
  ask('cardRecharge', { cardNo, rechargeAmount: 12.34, fee: 0.1851, ...proof(), ...more });

test('freezes the cost of a top-up until it arrives, and releases it if the top-up is cancelled, refused or fails', async () => {
  const { cardNo } = await cardIn('active');
  expect(held()).toEqual(['12389', '0']);
  await topUp(cardNo);
  await topUp(cardNo);
  expect(held()).toEqual(['12363.9498', '25.0502']);
  const [{ merchantOrderNo }] = await topUps(cardNo, { status: '1', type: 1 });
  await ask('cancelRecharge', { merchantOrderNo });
  expect(held()).toEqual(['12376.4749', '12.5251']);
  expect(await codeOf('cancelRecharge', { merchantOrderNo })).toBe('39008');
  pass(20);
  pass(5);
  expect(held()).toEqual(['12376.4749', '0']);
  expect((await cards())[0].balance).toBe('112.34');
  const states = (await topUps(cardNo)).map(({ status, type }: never) => `${type}:${status}`);
  expect(states).toEqual(['1:10', '1:5', '1:5', '2:5']);
  expect(await topUps(cardNo, { status: '5' })).toMatchObject([{ merchantOrderNo }]);

  for (const [outcome, status] of [
    ['refused', '2'],
    ['failed', '6'],
  ]) {
    begin('card outcomes', { topUps: outcome });
    await topUp(cardNo);
    pass(20);
    pass(5);
    expect((await topUps(cardNo, { status: '2' }))[0]).toMatchObject({ status });
  }
  expect(held()).toEqual(['12376.4749', '0']);
});

test('rejects a top-up without verification, with a wrong fee, outside the limits, or to a frozen card', async () => {
  const { cardNo } = await cardIn('active');
  await topUp(cardNo, { rechargeAmount: 5000, fee: 75 });
  for (const [code, rechargeAmount, fee] of [
    ['39004', 12.34, 0.18],
    ['39005', 9.99, 0.14985],
    ['10001', 12.345, 0.185175],
    ['31010', 9000, 135],
  ]) {
    expect(await codeOf('cardRecharge', { cardNo, rechargeAmount, fee, ...proof() })).toBe(code);
  }
  const unproven = { cardNo, rechargeAmount: 12.34, fee: 0.1851 };
  expect(await codeOf('cardRecharge', unproven)).not.toBe('0');
  await ask('freezeThaw', { cardNo, operationType: 1, remark: '', ...proof() });
  expect(await codeOf('cardRecharge', { ...unproven, ...proof() })).toBe('39007');
  await expect(ask('cardAuthTransaction', page(cardNo), '10000002')).rejects.toThrow('cardNo');
});

test('declines payments that exceed the balance, or that use a frozen card', async () => {
  const { cardNo } = await cardIn('active');
  const twenty = { amount: '20', currency: 'EUR', merchant: 'Café' };
  expect(await merchant(twenty)).toMatchObject({ state: 'authorized', balance: '77.45' });
  expect(await merchant({ amount: '77.46' })).toMatchObject({ state: 'failed', balance: '77.45' });
  await ask('freezeThaw', { cardNo, operationType: 1, remark: '', ...proof() });
  expect((await merchant({ amount: '1' })).state).toBe('authorized');
  pass(5);
  expect(await merchant({ amount: '1' })).toMatchObject({ state: 'failed', balance: '76.45' });
  expect(await payments(cardNo, { status: 'succeed', type: 'auth,refund' })).toMatchObject([
    { merchantName: 'Corner Shop', amountSign: 1 },
    { amount: '20', settleAmount: '22', fee: '0.22', crossBoardFee: '0.33' },
  ]);
  expect(await ask('card/queryMonthCount', { cardNo, type: 1 })).toEqual([
    { yearMonth: '2026-05', totalAmount: 23.55 },
  ]);
});

test('reports why freezing a card has failed, and lets the user dismiss the failure', async () => {
  const { cardNo } = await cardIn('active');
  begin('card outcomes', { changes: 'failed' });
  const state = async () => (await cards())[0].status;
  await ask('freezeThaw', { cardNo, operationType: 1, remark: '', ...proof() });
  expect(await state()).toBe('11');
  pass(5);
  expect((await cards())[0]).toMatchObject({
    status: '14',
    remark: expect.stringMatching(/later/),
  });
  expect(await codeOf('failStatusRollback', { cardNo, rollbackType: 2 })).toBe('39007');
  await ask('failStatusRollback', { cardNo, rollbackType: 1 });
  expect(await state()).toBe('5');
});

test('returns the balance of a cancelled card to the spot account, and lets the user delete the card', async () => {
  const { cardNo, merchantOrderNo } = await cardIn('active');
  expect(await codeOf('deleteCard', { merchantOrderNo })).toBe('39007');
  await merchant({ amount: '20', currency: 'EUR' });
  begin('card cancelled');
  pass(5);
  expect((await cards())[0]).toMatchObject({ status: '9', balance: '0' });
  expect(held()).toEqual(['12466.45', '0']);
  expect(await ask('card/queryMonthCount', { cardNo, type: 1 })).toMatchObject([
    { totalAmount: 22.55 },
  ]);
  await ask('deleteCard', { merchantOrderNo });
  expect(await cards()).toEqual([]);
});

test('reveals the full card number and security code only after verification', async () => {
  const { cardNo } = await cardIn('active');
  expect(await codeOf('cardDetail', { cardNo })).not.toBe('0');
  const secrets = await ask('cardDetail', { cardNo, ...proof() });
  expect(secrets.cardNumber).toMatch(/^4000 \d{4} \d{4} \d{4}$/);
  expect(secrets.decryptionCvv).toMatch(/^\d{3}$/);
  const known = JSON.stringify([await cards(), await ask('cardFlipQueryData', { cardNo })]);
  expect(known).not.toContain(secrets.cardNumber.replaceAll(' ', ''));
  expect(known).toContain('05/2029');
});

test('creates a year of records that match the card balance and the statement', async () => {
  begin('a year with a payment card');
  const [{ cardNo, balance }] = await cards();
  pass(5 * 24 * 60 * 60);
  expect((await cards())[0].balance).not.toBe(balance);
  const [paid, arrived] = [await payments(cardNo), await topUps(cardNo, { type: 1 })];
  expect([paid.length, arrived.length].map((count) => Math.ceil(count / 20) >= 3)).toEqual([
    true,
    true,
  ]);
  const sum = (records: never[], name: string) =>
    records.reduce((total, one) => total.plus(one[name]), toDecimalOrZero(0));
  const out = paid.filter(({ amountSign }: never) => amountSign === 1);
  const back = paid.filter(({ amountSign }: never) => amountSign === 2);
  const spent = sum(out, 'settleAmount').plus(sum(out, 'fee')).plus(sum(out, 'crossBoardFee'));
  const rest = sum(arrived, 'rechargeAmount').minus(spent).plus(sum(back, 'settleAmount'));
  expect((await cards())[0].balance).toBe(`${rest}`);
  const months = await ask('card/queryMonthCount', { cardNo, type: 1 });
  expect(`${sum(months, 'totalAmount')}`).toBe(`${spent}`);
  const month = { cardNo, type: 2, queryTime: months.at(-1).yearMonth };
  const { rechargeRecordList } = await ask('card/reconciliationRecord', month);
  expect(rechargeRecordList.length).toBeGreaterThan(0);
});
