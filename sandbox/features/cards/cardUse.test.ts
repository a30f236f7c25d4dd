/*
 * Drives a test exchange through the life of cards that have already been issued: top-ups,
 * merchant payments, freezing, cancelling, deleting, revealing details and the statement. One
 * server serves all the tests, and each test starts from a reset exchange that a named scenario
 * fills with cards. The helpers then send requests as the app would, advance the clock to let
 * pending steps finish, and compare the responses with the ledger. Amounts are traced to the last
 * decimal, so a change of fees, prices or the demo account's funds shifts many expected values.
 */
import { afterAll, beforeEach, expect, test } from 'vitest';
import { toDecimalOrZero } from '@/lib/decimal';
import { beginScenario } from '../../scenarios';
import { startTestExchange } from '../../testing';

/**
 * The month index starts at 0, so this is 20 May 2026, 08:00 UTC. The function returns a constant,
 * so time moves on through `passTime`. The expected month '2026-05' depends on this date.
 */
const server = await startTestExchange({ now: () => Date.UTC(2026, 4, 20, 8) });
beforeEach(() => server.reset());
afterAll(() => server.close());

const path = (name: string) => `funding/api/rededi/v2/user/${name}`;
/**
 * Resolves to the data of the response and rejects if the exchange refuses the request. Tests that
 * expect a particular refusal use `codeOf` instead, where '0' means success.
 */
const request = (name: string, body: object, uid?: string) =>
  server.requestData(path(name), body, uid);
/** Returns the code of the response. `refusals` defines most codes. */
const codeOf = async (name: string, body: object) => (await server.request(path(name), body)).code;
const begin = (name: string, options = {}) => beginScenario(server.exchange(), name, options);
const passTime = (seconds: number) => server.exchange().clock.advance(seconds * 1000);

/** Returns the email code, the only verification that this account needs. */
function verification() {
  const { codes } = server.exchange();
  // A function rather than a value, because it has to look again after a code has been sent.
  const validCode = () => codes.validCodes().find(({ purpose }) => purpose === '70');
  // Sends a code only if none is valid, so repeated calls, as in the loop over refused top-ups,
  // share one code.
  if (!validCode()) codes.send('demo@tembix.test', '70');
  return { emailCode: validCode()?.code, validCodeType: 1 };
}

const listCards = async () => (await request('cardList', { pageNum: 1, pageSize: 20 })).records;

/**
 * Returns the first card of the list. With 'active', that card already holds 100 USDT, and its
 * cost has left the spot account.
 */
async function addCardInState(...states: string[]) {
  begin('payment cards', { states });
  const [card] = await listCards();
  return card;
}

/**
 * Plays the merchant's side, so it bypasses `path` and the user's requests. The bodies used here
 * name no card. A declined payment also returns data, with the state 'failed' and the unchanged
 * balance.
 */
async function chargeByMerchant(request: object) {
  const response = await fetch(`${server.url}/sandbox/card-payment`, {
    method: 'POST',
    headers: { 'content-type': 'application/json' },
    body: JSON.stringify(request),
  });
  return (await response.json()).data;
}

/**
 * Reads free and frozen USDT straight from the ledger, so the checks don't rely on the responses
 * under test. Strings keep each decimal exact.
 */
const spotBalance = () => {
  const account = server.exchange().accounts.find('10000001');
  if (!account) throw new Error('The demo account does not exist');
  const { free, frozen } = server
    .exchange()
    .ledger.balanceOf({ account, wallet: 'spot', coin: 'USDT' });
  return [free, frozen].map(String);
};

/**
 * The page size of 100 lets the tests read all records at once. The sums over a whole year need
 * that, as a cut-off list would no longer match the card balance.
 */
const page = (cardNo: string, overrides = {}) => ({
  cardNo,
  pageNum: 1,
  pageSize: 100,
  ...overrides,
});
const payments = async (cardNo: string, overrides = {}) =>
  (await request('cardAuthTransaction', page(cardNo, overrides))).records;
const topUps = async (cardNo: string, overrides = {}) =>
  (await request('cardRechargeRecordList', page(cardNo, overrides))).records;

/**
 * The fee must fit the amount: 1.5% of 12.34 is 0.1851. A test that overrides `rechargeAmount` has
 * to override `fee` as well, or the request is refused for its fee.
 */
const topUp = (cardNo: string, overrides = {}) =>
  request('cardRecharge', {
    cardNo,
    rechargeAmount: 12.34,
    fee: 0.1851,
    ...verification(),
    ...overrides,
  });

test('freezes the cost of a top-up until it arrives, and releases it if the top-up is cancelled, refused or fails', async () => {
  const { cardNo } = await addCardInState('active');
  expect(spotBalance()).toEqual(['12389', '0']);
  await topUp(cardNo);
  await topUp(cardNo);
  // Each top-up freezes 12.34 + 0.1851 = 12.5251, so two freeze 25.0502, and 12389 - 25.0502
  // leaves 12363.9498.
  expect(spotBalance()).toEqual(['12363.9498', '25.0502']);
  // The list starts with the latest record, so this picks the second of the two pending top-ups.
  const [{ merchantOrderNo }] = await topUps(cardNo, { status: '1', type: 1 });
  await request('cancelRecharge', { merchantOrderNo });
  expect(spotBalance()).toEqual(['12376.4749', '12.5251']);
  // A cancelled top-up can't be cancelled again, so its cost is released just once.
  expect(await codeOf('cancelRecharge', { merchantOrderNo })).toBe('39008');
  // First the review, then the transfer that begins after it.
  passTime(20);
  passTime(5);
  expect(spotBalance()).toEqual(['12376.4749', '0']);
  // The card gains 12.34 on top of its first 100. The fee is charged to the spot account but never
  // reaches the card.
  expect((await listCards())[0].balance).toBe('112.34');
  const states = (await topUps(cardNo)).map(({ status, type }: never) => `${type}:${status}`);
  expect(states).toEqual(['1:10', '1:5', '1:5', '2:5']);
  // The status in a request is a filter with its own numbering: '5' finds the cancelled top-up,
  // whose record says '10', and not the records that say '5'.
  expect(await topUps(cardNo, { status: '5' })).toMatchObject([{ merchantOrderNo }]);

  for (const [outcome, status] of [
    ['refused', '2'],
    ['failed', '6'],
  ]) {
    begin('card outcomes', { topUps: outcome });
    await topUp(cardNo);
    passTime(20);
    passTime(5);
    // Filter '2' covers both refused and failed top-ups, while the record tells them apart as '2'
    // and '6'.
    expect((await topUps(cardNo, { status: '2' }))[0]).toMatchObject({ status });
  }
  // Neither the refused nor the failed top-up has cost anything, fee included.
  expect(spotBalance()).toEqual(['12376.4749', '0']);
});

test('rejects a top-up without verification, with a wrong fee, outside the limits, above the balance, or to a frozen card', async () => {
  const { cardNo } = await addCardInState('active');
  // Freezes 5075 and leaves 7314 free. The 9135 needed for the last row would fit into the
  // original 12389, so that row proves that frozen funds don't count.
  await topUp(cardNo, { rechargeAmount: 5000, fee: 75 });
  // Apart from the first row, the fee is exactly 1.5% of the amount, so each row breaks a single
  // rule.
  for (const [code, rechargeAmount, fee] of [
    // Wrong fee.
    ['39004', 12.34, 0.18],
    // Below the minimum.
    ['39005', 9.99, 0.14985],
    // Fractions of a cent.
    ['10001', 12.345, 0.185175],
    // Above the balance.
    ['31010', 9000, 135],
  ]) {
    expect(await codeOf('cardRecharge', { cardNo, rechargeAmount, fee, ...verification() })).toBe(
      code,
    );
  }
  const unverifiedTopUp = { cardNo, rechargeAmount: 12.34, fee: 0.1851 };
  expect(await codeOf('cardRecharge', unverifiedTopUp)).not.toBe('0');
  await request('freezeThaw', { cardNo, operationType: 1, remark: '', ...verification() });
  // No time has passed since the freeze was requested. Top-ups are refused from that moment,
  // whereas payments go on until the freeze takes effect.
  expect(await codeOf('cardRecharge', { ...unverifiedTopUp, ...verification() })).toBe('39007');
  // The card exists but belongs to another user, so the request fails as if the number were
  // unknown.
  await expect(request('cardAuthTransaction', page(cardNo), '10000002')).rejects.toThrow('cardNo');
});

test('declines payments that exceed the balance, or that use a frozen card', async () => {
  const { cardNo } = await addCardInState('active');
  const purchase = { amount: '20', currency: 'EUR', merchant: 'Café' };
  // 20 EUR settle as 22, plus fees of 0.22 and 0.33. That makes 22.55, and 100 - 22.55 = 77.45.
  expect(await chargeByMerchant(purchase)).toMatchObject({ state: 'authorized', balance: '77.45' });
  // One cent more than the balance. Without a currency no fee is added, as the payment of 1 below
  // shows: 77.45 becomes 76.45.
  expect(await chargeByMerchant({ amount: '77.46' })).toMatchObject({
    state: 'failed',
    balance: '77.45',
  });
  await request('freezeThaw', { cardNo, operationType: 1, remark: '', ...verification() });
  // Payments are still possible until the card is frozen, a few seconds later.
  expect((await chargeByMerchant({ amount: '1' })).state).toBe('authorized');
  passTime(5);
  expect(await chargeByMerchant({ amount: '1' })).toMatchObject({
    state: 'failed',
    balance: '76.45',
  });
  // Declined payments are left out, and the latest payment comes first.
  expect(await payments(cardNo, { status: 'succeed', type: 'auth,refund' })).toMatchObject([
    { merchantName: 'Corner Shop', amountSign: 1 },
    { amount: '20', settleAmount: '22', fee: '0.22', crossBoardFee: '0.33' },
  ]);
  // 22.55 for the purchase, fees included, plus 1 for the small payment.
  expect(await request('card/queryMonthCount', { cardNo, type: 1 })).toEqual([
    { yearMonth: '2026-05', totalAmount: 23.55 },
  ]);
});

test('reports why a change of a card has failed, and restores its state when the user dismisses the failure', async () => {
  const { cardNo } = await addCardInState('active');
  begin('card outcomes', { changes: 'failed' });
  const state = async () => (await listCards())[0].status;
  await request('freezeThaw', { cardNo, operationType: 1, remark: '', ...verification() });
  expect(await state()).toBe('11');
  passTime(5);
  expect((await listCards())[0]).toMatchObject({
    status: '14',
    remark: expect.stringMatching(/later/),
  });
  // The rollback type has to fit the change that failed: 1 undoes the failed freeze here, and 3
  // undoes the failed cancellation below. Another type gets the code for a card in the wrong
  // state.
  expect(await codeOf('failStatusRollback', { cardNo, rollbackType: 2 })).toBe('39007');
  await request('failStatusRollback', { cardNo, rollbackType: 1 });
  expect(await state()).toBe('5');

  // Cancels the card three times: while it is active, after the first attempt has failed, and while
  // the second one is pending.
  for (const seconds of [5, 1, 5]) {
    begin('card cancelled');
    passTime(seconds);
  }
  expect(await state()).toBe('13');
  await request('failStatusRollback', { cardNo, rollbackType: 3 });
  // The card is active again, although the later attempts began from a failed and from a pending
  // cancellation.
  expect(await state()).toBe('5');
});

test('returns the balance of a cancelled card to the spot account, and lets the user delete the card', async () => {
  // Deleting takes the order number, unlike the other requests here, which take `cardNo`.
  const { cardNo, merchantOrderNo } = await addCardInState('active');
  expect(await codeOf('deleteCard', { merchantOrderNo })).toBe('39007');
  await chargeByMerchant({ amount: '20', currency: 'EUR' });
  begin('card cancelled');
  passTime(5);
  expect((await listCards())[0]).toMatchObject({ status: '9', balance: '0' });
  // 12389 plus the remaining 77.45 of the card.
  expect(spotBalance()).toEqual(['12466.45', '0']);
  // Paying out the balance doesn't count as spending, so the month still shows 22.55.
  expect(await request('card/queryMonthCount', { cardNo, type: 1 })).toMatchObject([
    { totalAmount: 22.55 },
  ]);
  await request('deleteCard', { merchantOrderNo });
  expect(await listCards()).toEqual([]);
});

test('reveals the full card number and security code only after verification', async () => {
  const { cardNo } = await addCardInState('active');
  expect(await codeOf('cardDetail', { cardNo })).not.toBe('0');
  const secrets = await request('cardDetail', { cardNo, ...verification() });
  expect(secrets.cardNumber).toMatch(/^4000 \d{4} \d{4} \d{4}$/);
  expect(secrets.decryptionCvv).toMatch(/^\d{3}$/);
  const unverifiedData = JSON.stringify([
    await listCards(),
    await request('cardFlipQueryData', { cardNo }),
  ]);
  // The spaces are removed because a number leaked without them would otherwise go unnoticed.
  expect(unverifiedData).not.toContain(secrets.cardNumber.replaceAll(' ', ''));
  expect(unverifiedData).toContain('05/2029');
});

test('creates a year of records that match the card balance and the statement', async () => {
  begin('a year with a payment card');
  const [{ cardNo, balance }] = await listCards();
  // The scenario goes on producing records as the clock advances, so the balance read before this
  // line is out of date afterwards.
  passTime(5 * 24 * 60 * 60);
  expect((await listCards())[0].balance).not.toBe(balance);
  const [paymentRecords, topUpRecords] = [
    await payments(cardNo),
    await topUps(cardNo, { type: 1 }),
  ];
  // More than two pages of 20.
  expect(paymentRecords.length).toBeGreaterThan(40);
  expect(topUpRecords.length).toBeGreaterThan(40);
  // Adds up decimals instead of floating-point numbers, since the totals are compared as exact
  // strings.
  const sum = (records: never[], name: string) =>
    records.reduce((total, record) => total.plus(record[name]), toDecimalOrZero(0));
  const charges = paymentRecords.filter(({ amountSign }: never) => amountSign === 1);
  const refunds = paymentRecords.filter(({ amountSign }: never) => amountSign === 2);
  const spent = sum(charges, 'settleAmount')
    .plus(sum(charges, 'fee'))
    .plus(sum(charges, 'crossBoardFee'));
  // A refund returns the settled amount but not the fees, so those stay part of what was spent.
  const expectedBalance = sum(topUpRecords, 'rechargeAmount')
    .minus(spent)
    .plus(sum(refunds, 'settleAmount'));
  expect((await listCards())[0].balance).toBe(`${expectedBalance}`);
  const months = await request('card/queryMonthCount', { cardNo, type: 1 });
  // The monthly totals count charges with their fees and don't subtract refunds.
  expect(`${sum(months, 'totalAmount')}`).toBe(`${spent}`);
  const statementRequest = { cardNo, type: 2, queryTime: months.at(-1).yearMonth };
  const { rechargeRecordList } = await request('card/reconciliationRecord', statementRequest);
  expect(rechargeRecordList.length).toBeGreaterThan(0);
});
