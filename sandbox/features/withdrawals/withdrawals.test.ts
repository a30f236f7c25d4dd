/*
 * Tests withdrawals and payments through the HTTP interface of a test exchange, and looks at
 * balances and allowance to see what a request really did. One server serves all tests and is
 * reset before each. Time moves only when a test advances the clock, which is how withdrawals
 * reach their later statuses and how locks and daily limits run out. The helpers `withdraw` and
 * `pay` send a valid request by default; a test overrides just the fields it is about.
 */
import { afterAll, beforeEach, expect, test } from 'vitest';
import { DAY, HOUR } from '@/lib/dates';
import { type Decimal, toDecimalOrZero } from '@/lib/decimal';
import { WITHDRAWAL_STATUS } from '@/lib/withdrawals';
import { beginScenario } from '../../scenarios';
import { startTestExchange } from '../../testing';

/**
 * Months count from 0, so this is 20 May 2026, 08:00 UTC. The dates in the record requests below
 * depend on it.
 */
const MORNING = Date.UTC(2026, 4, 20, 8);
const DEMO_ACCOUNT = '10000001';
const SECOND_ACCOUNT = '10000002';
const TRON = 'TJRabPrwbZy45sbavfcjinPJC18kjpRTv8';

const server = await startTestExchange({ seed: 4, now: () => MORNING });

// The expected numbers rely on this: each test begins with 12500.5 USDT, 800 USDC and an allowance
// of 10000, at the time `MORNING`.
beforeEach(() => server.reset());
afterAll(() => server.close());

const request = (path: string, body?: object, uid = DEMO_ACCOUNT) =>
  server.requestData(`spot/api/${path}`, body, uid);

const accountOf = (uid: string) => {
  const account = server.exchange().accounts.find(uid);
  if (!account) throw new Error(`There is no account ${uid}`);
  return account;
};

/**
 * Returns the fields that verify a request. For an account without an authenticator, the code sent
 * by email is enough. `purpose` is "10" for a withdrawal, "13" for a new address book entry, and
 * "19" for a payment to another user.
 */
function verification(purpose: string) {
  const { codes } = server.exchange();
  const { email } = accountOf(DEMO_ACCOUNT);
  const findCode = () =>
    codes.validCodes().find((code) => code.to === email && code.purpose === purpose);
  // Uses a code that is still valid, and has a new one sent only if there is none.
  if (!findCode()) codes.send(email, purpose);
  return { emailCode: findCode()?.code, validCodeType: 1 };
}

/**
 * A valid withdrawal of 100 USDT with the fee that the network charges. With another `symbol` this
 * fee may no longer match.
 */
const TO_TRON = { symbol: 'USDT', inputAddress: TRON, memo: '', fee: '1', amount: '100' };
/**
 * The default verification is created anew for each call. Its fields are spread last, so they win
 * over `fields`.
 */
const withdraw = (fields: object = {}, verificationFields: object = verification('10')) =>
  request('finance/do_withdraw_v3', { ...TO_TRON, ...fields, ...verificationFields });

/**
 * Returns free and frozen balance as text, in this order.
 */
const balances = (coin = 'USDT', uid = DEMO_ACCOUNT) => {
  const walletCoin = { account: accountOf(uid), wallet: 'spot', coin } as const;
  const { free, frozen } = server.exchange().ledger.balanceOf(walletCoin);
  return [free, frozen].map(String);
};

const allowance = async (symbol = 'usdt') =>
  (await request('sumsub/get_equity', { symbol })).canUseAmount;

/**
 * The clock counts in milliseconds.
 */
const advanceSeconds = (seconds: number) => server.exchange().clock.advance(seconds * 1000);

test('freezes the amount and the fee, and records both as one withdrawal', async () => {
  const { withdrawId } = await withdraw();
  // 12500.5 - 101 = 12399.5 stay free. The allowance falls by the same 101, from 10000 to 9899.
  expect(balances()).toEqual(['12399.5', '101']);
  expect(await allowance()).toBe('9899');
  // A withdrawal is completed after 32 seconds, so 60 are enough. Then the frozen amount leaves
  // the account.
  advanceSeconds(60);
  expect(balances()).toEqual(['12399.5', '0']);
  const detail = await request('finance/withdraw_detail', { withdrawId: String(withdrawId) });
  expect(detail).toMatchObject({
    amount: '100',
    fee: '1',
    status: WITHDRAWAL_STATUS.completed,
    address: TRON,
  });
  // A SHA-256 hash has 32 bytes, which are 64 hexadecimal digits.
  expect(detail.txid).toHaveLength(64);
  await expect(request('finance/cancel_withdraw', { withdrawId })).rejects.toThrow('no longer');
  const { records } = await request('user/assets/spot/getRecordList', {
    startTime: '2026-05-20',
    endTime: '2026-05-20',
  });
  const changes: Decimal[] = records.map((record: { changeAmount: string }) =>
    toDecimalOrZero(record.changeAmount),
  );
  // Amount and fee must appear as one change of -101, not as -100 and -1.
  expect(changes.map(String)).toEqual(['-101']);
});

test.each([
  ['cancelled', 'Canceled'],
  ['refused', 'Rejected'],
  ['failed', 'Failed'],
])('refunds a %s withdrawal in full, and records its status', async (end, stateDesc) => {
  // Sets the result before the withdrawal is made. Cancelling needs no scenario, since the user
  // does it while the withdrawal is still pending.
  if (end !== 'cancelled') beginScenario(server.exchange(), 'withdrawals', { end });
  const { withdrawId } = await withdraw();
  if (end === 'cancelled') await request('finance/cancel_withdraw', { withdrawId });
  // By now a refusal (after 5 seconds) or a failure (after 10) is due. For the cancelled
  // withdrawal this shows that it isn't completed later after all.
  advanceSeconds(60);
  expect(balances()).toEqual(['12500.5', '0']);
  expect(await allowance()).toBe('10000');
  const days = { startTime: '2026-05-20', endTime: '2026-05-20' };
  const { records } = await request('user/assets/spot/getRecordList', days);
  // The record keeps the original -101 although the money is back; only its status tells that
  // nothing was sent.
  expect(records).toMatchObject([{ changeAmount: '-101', stateDesc }]);
});

// Each row breaks one rule. With the fee of 1, the amount 12499.6 needs 12500.6 and misses the
// balance by 0.1, while 9999.01 needs 10000.01 and misses only the allowance. The rows for other
// networks can keep the USDT fee, because the destination is checked before the fee.
test.each([
  ['the fee has changed', { fee: '0.5' }, 'fee has changed'],
  ['the address belongs to another network', { symbol: 'USDTERC20' }, "doesn't belong"],
  ['the memo is missing', { symbol: 'XRP', inputAddress: `r${'a'.repeat(30)}` }, 'needs a memo'],
  ['it has a memo, but the network has none', { memo: '7' }, 'no memos'],
  [
    'withdrawals on its network are paused',
    { symbol: 'USDTTON', inputAddress: `UQ${'a'.repeat(46)}`, memo: '1' },
    'paused',
  ],
  ['the amount is below the minimum', { amount: '9.99' }, 'At least'],
  ['the amount has too many decimals', { amount: '10.123' }, 'amount'],
  ['the amount exceeds the balance', { amount: '12499.6' }, 'Insufficient balance'],
  ['the amount exceeds the allowance', { amount: '9999.01' }, 'allowance'],
  ['the verification is missing', { validCodeType: undefined }, 'verify'],
  ['the verification code is wrong', { emailCode: '000' }, 'Wrong verification code'],
  [
    'the name for the address book is too long',
    { addAddress: true, label: 'x'.repeat(101) },
    'label',
  ],
])('refuses a withdrawal if %s', async (_name, fields, message) => {
  // The fields of the row come after the verification, so that a row can also remove or falsify
  // the verification itself.
  await expect(withdraw({}, { ...verification('10'), ...fields })).rejects.toThrow(message);
  expect(balances()).toEqual(['12500.5', '0']);
});

// The allowance is counted in USDT, so its worth in bitcoin shifts with the price between reading
// and sending. An excess of 2% is refused, one of 0.9% accepted, and the allowance then ends at 0,
// not below.
test('accepts the whole remaining allowance after a small rise of the price', async () => {
  const bitcoin = { symbol: 'BTC', inputAddress: `bc1q${'a'.repeat(38)}` };
  const { defaultFee: fee } = await request('cost/GetcostV3', { symbol: 'BTC' });
  // The fee counts towards the allowance too, so it has to be subtracted first.
  const remaining = toDecimalOrZero(await allowance('BTC')).minus(fee);
  const send = (amount: Decimal) => withdraw({ ...bitcoin, fee, amount: amount.toFixed(8) });
  await expect(send(remaining.times(1.02))).rejects.toThrow('allowance');
  await send(remaining.times(1.009));
  expect(await allowance('BTC')).toBe('0');
});

test('sends small amounts without verification, but only to a trusted address', async () => {
  const entry = { coinSymbol: 'USDT', address: TRON, memo: '', trustType: 1, label: 'Wallet' };
  await expect(request('addr/add_withdraw_addrV2', entry)).rejects.toThrow();
  await request('addr/add_withdraw_addrV2', { ...entry, ...verification('13') });
  // None of these flags is a verification: `validateType` would have to be 2, and the exchange
  // ignores what a request says about trust.
  const withoutVerification = { validateType: 1, trustType: 1, trusted: true };
  // The address is saved by now, but that alone isn't enough.
  await expect(withdraw({}, withoutVerification)).rejects.toThrow('verify');

  beginScenario(server.exchange(), 'quick withdrawal', {});
  const target = { symbol: 'USDT', address: TRON, memo: '' };
  expect(await request('addr/checkAddrTrust', target)).toBe(1);
  // Each withdrawal counts 400 with its fee. Two make 800; a third would make 1200 and exceed the
  // daily 1000.
  await withdraw({ amount: '399' }, withoutVerification);
  await withdraw({ amount: '399' }, withoutVerification);
  await expect(withdraw({ amount: '399' }, withoutVerification)).rejects.toThrow('verify');
  advanceSeconds(DAY / 1000);
  // After a day the daily sum is free again, so it is the limit per withdrawal that refuses this
  // one: 600 is more than 500.
  await expect(withdraw({ amount: '599' }, withoutVerification)).rejects.toThrow('verify');
  // Differs from the trusted address in the last character only.
  await expect(
    withdraw({ inputAddress: `${TRON.slice(0, -1)}9` }, withoutVerification),
  ).rejects.toThrow('verify');
  await withdraw({ amount: '399' }, withoutVerification);
});

// The label is saved with the withdrawal and changed through the list of recent addresses; the
// address book must show the change.
test('shows a changed label both in the address book and among the recent addresses', async () => {
  await withdraw({ addAddress: true, label: 'Old' });
  const [recent] = await request('addr/recent_withdraw_address_list');
  await request('addr/recent_withdraw_address/edit', { id: recent.id, remark: 'New' });
  const { addressList } = await request('addr/address_list', {});
  expect(addressList).toMatchObject([{ address: TRON, label: 'New' }]);
});

test('locks withdrawals for a day after a password change, and tells the user when the lock ends', async () => {
  beginScenario(server.exchange(), 'withdrawals paused', { proof: 'password' });
  await expect(withdraw()).rejects.toThrow('password has changed');
  await expect(request('finance/check_user_withdraw_locked', {})).rejects.toThrow(
    '2026-05-21 08:00',
  );
  // After 23 hours the lock still holds. One hour later, exactly a day after the change, it is
  // over.
  advanceSeconds((DAY - HOUR) / 1000);
  await expect(withdraw()).rejects.toThrow('password has changed');
  advanceSeconds(HOUR / 1000);
  await withdraw();
});

const pay = (fields: object, verificationFields: object = verification('19')) =>
  request('inner_transfer/do_withdraw', {
    symbol: 'USDC',
    fee: '0.5',
    amount: '9.5',
    transferUid: SECOND_ACCOUNT,
    remark: 'Lunch',
    ...fields,
    ...verificationFields,
  });

// The payer loses 10 (9.5 and the fee of 0.5), the recipient gains 9.5 from 800. The clock isn't
// advanced, so the payment must be completed within the request.
test('credits a payment to another user immediately', async () => {
  const { innerTransferId, status } = await pay({ addAddress: true, label: 'Ann' });
  expect(status).toBe(WITHDRAWAL_STATUS.completed);
  expect([balances('USDC'), balances('USDC', SECOND_ACCOUNT)]).toEqual([
    ['790', '0'],
    ['809.5', '0'],
  ]);
  const list = { type: 2, startDate: '2026-05-20', endDate: '2026-05-21' };
  const [deposit] = (await request('record/new_deposit_list', list, SECOND_ACCOUNT)).financeList;
  expect(deposit).toMatchObject({
    amount: '9.5',
    status: WITHDRAWAL_STATUS.completed,
    fromUid: 10000001,
    remark: 'Lunch',
  });
  const detail = await request('inner_transfer/detail', { innerTransferId });
  expect(detail).toMatchObject({
    toUid: SECOND_ACCOUNT,
    amount: '9.5',
    fee: '0.5',
    status: WITHDRAWAL_STATUS.completed,
  });

  // The saved entry carries the label, not the remark of the payment, and isn't trusted because
  // the request didn't ask for it.
  const { records } = await request('inner_address/list?pageNum=1&pageSize=30');
  expect(records).toMatchObject([{ account: SECOND_ACCOUNT, remark: 'Ann', trusted: false }]);
  const [recent] = await request('inner_transfer/recent_withdraw_list');
  expect(recent).toMatchObject({ toUid: 10000002, accountChanged: false });
  await request(`inner_transfer/recent_withdraw/delete?id=${recent.id}`, {});
  expect(await request('inner_transfer/recent_withdraw_list')).toEqual([]);
});

// The coin is checked before fee and amount, so the row for PEPE fails for the coin itself. Names
// for saved users are shorter than those for addresses: 31 characters are already too many.
test.each([
  ['an unknown user', { transferUid: '10000003' }, 'No such user'],
  ['the sender', { transferUid: DEMO_ACCOUNT }, "can't pay yourself"],
  [
    'another user in a coin that users cannot send each other',
    { symbol: 'PEPE', fee: '0', amount: '10' },
    "can't be sent",
  ],
  [
    'a user with too long a name for the address book',
    { addAddress: true, label: 'x'.repeat(31) },
    'label',
  ],
])('refuses a payment to %s', async (_name, fields, message) => {
  await expect(pay(fields)).rejects.toThrow(message);
  // Nothing may be frozen or paid by a refused request.
  expect(balances('USDC')).toEqual(['800', '0']);
});

test('marks a saved user whose email address has changed', async () => {
  await request('inner_address/add', {
    account: 'second@tembix.test',
    remark: '',
    ...verification('13'),
  });
  // Changes the account directly, after it was saved under its old email address. The entry keeps
  // that address, and `accountChanged` warns that it no longer fits.
  accountOf(SECOND_ACCOUNT).email = 'new@tembix.test';
  const { records } = await request('inner_address/list?pageNum=1&pageSize=30');
  expect(records[0].accountChanged).toBe(true);
  await request('inner_address/delete', { id: records[0].id });
});
