/*
 * Follows card applications from the holder's data to the issued or refused card, and checks what
 * each step does to the user's funds. An approved holder comes first, then an application that
 * freezes the cost, then time for the reviews to finish. `setOutcome` decides how reviews end, so
 * the tests call it before the request that it should affect. Each test starts from a reset
 * exchange on which the demo user has passed the identity check.
 */
import { afterAll, beforeEach, expect, test } from 'vitest';
import { beginScenario } from '../../scenarios';
import { startTestExchange } from '../../testing';

/**
 * Ages and expiry dates are judged against this day, 20 May 2026, so the dates in the tests below
 * are chosen around it.
 */
const now = Date.UTC(2026, 4, 20, 8);
const server = await startTestExchange({ now: () => now });

// The scenario has to follow the reset, which would otherwise discard it. Without a verified
// identity, saving a holder fails with '39001'.
beforeEach(() => {
  server.reset();
  beginScenario(server.exchange(), 'identity passed', {});
});
afterAll(() => server.close());

/**
 * `body` may be null so that a call without a body can still name another user.
 */
const request = (path: string, body?: object | null, uid?: string) =>
  server.requestData(`funding/api/rededi/v2/${path}`, body, uid);
/** Returns the code of the response. `refusals` defines most codes. */
const codeOf = async (path: string, body: object, uid?: string) =>
  (await server.request(`funding/api/rededi/v2/${path}`, body, uid)).code;
const setOutcome = (name: string) =>
  beginScenario(server.exchange(), 'card applications', { end: name });
const passTime = (seconds: number) => server.exchange().clock.advance(seconds * 1000);

/**
 * Too short to be a complete image. The uploads in these tests need no more than this.
 */
const PNG = new Uint8Array([0x89, 0x50, 0x4e, 0x47, 1, 2, 3]);

/**
 * The file belongs to the user who uploads it, which matters later: a holder can't refer to
 * another user's photo.
 */
function upload(uid?: string): Promise<{ fileId: string; url: string }> {
  const body = new FormData();
  body.append('file', new File([PNG], 'card.png', { type: 'image/png' }));
  return request('upload', body, uid);
}

/**
 * Details that both business and personal holders need. `town` has to belong to `country`: with
 * 'DE', the town 'FR1' is refused.
 */
const PERSON = {
  firstName: 'Erika',
  lastName: 'Mustermann',
  birthday: '1990-05-20',
  areaCode: '+49',
  mobile: '1701234567',
  email: 'erika@tembix.test',
  country: 'DE',
  town: 'DE1',
  address: 'Hauptstr 1',
  postCode: '10115',
};

/**
 * Requests use the ID of the card type plus 100, so 101 is the business card, 102 the personal one
 * and 103 the one for advertising.
 */
const saveBusinessHolder = (overrides = {}) =>
  request('saveHolderInfo', { ...PERSON, cardTypeId: 101, ...overrides });

/**
 * A function because the file IDs exist only after uploading, and a reset before each test would
 * outdate stored ones.
 */
const personalDetails = async (uid?: string) => ({
  ...PERSON,
  cardTypeId: 102,
  gender: 'F',
  occupation: 'SOFT',
  accountPurpose: 'Living Expense',
  annualSalary: 30_000,
  expectedMonthlyVolume: 1000,
  ipAddress: '127.0.0.1',
  nationality: 'DE',
  idType: 'PASSPORT',
  idNumber: 'C01X00T47',
  issueDate: '2020-01-01',
  idNoExpiryDate: '2030-01-01',
  ssn: '',
  idFrontId: (await upload(uid)).fileId,
  idBackId: (await upload(uid)).fileId,
  idHoldId: (await upload(uid)).fileId,
});

/** Returns the email code, the only verification that this account needs. */
function verification(purpose = '70') {
  const { codes } = server.exchange();
  const validCode = () => codes.validCodes().find((code) => code.purpose === purpose);
  // Sends a code only if none is valid. `application` calls this each time it builds a body, so
  // several applications in a row can share a code.
  if (!validCode()) codes.send('demo@tembix.test', purpose);
  return { emailCode: validCode()?.code, validCodeType: 1 };
}

/** Application for a business card with a first top-up of 100 USDT. */
const application = (overrides = {}) => ({
  cardTypeId: 101,
  symbol: 'USDT',
  cardPrice: '10',
  rechargeAmount: 100,
  fee: 1.5,
  openCardTotalAmount: 111.5,
  ...verification(),
  ...overrides,
});

/**
 * Returns free and frozen USDT from the ledger. The demo account starts with 12500.5 free.
 */
const spotBalance = () => {
  const account = server.exchange().accounts.find('10000001');
  if (!account) throw new Error('The demo account does not exist');
  const { free, frozen } = server
    .exchange()
    .ledger.balanceOf({ account, wallet: 'spot', coin: 'USDT' });
  return [free, frozen].map(String);
};
const listCards = async () =>
  (await request('user/cardList', { pageNum: 1, pageSize: 20 })).records;
const holderResult = (merchantOrderNo: string) =>
  request('createHolderResult', { merchantOrderNo });

test('creates the holder along with the first business card, and charges the user when the card is issued', async () => {
  const { holderId, status } = await saveBusinessHolder();
  expect(status).toBe('pass_audit');
  const response = await request('openCardRecharge', application({ holderId }));
  expect(response).toMatchObject({ createHolder: true, holderId });
  // The cost is 100 + 1.5% fee + 10 for the card = 111.5. It is only frozen at first, so that a
  // refusal can release it.
  expect(spotBalance()).toEqual(['12389', '111.5']);
  expect(await listCards()).toMatchObject([{ status: '3', balance: '0', cardNumberLast: '' }]);
  expect(await holderResult(response.createHolderOrderNo)).toMatchObject({ ifPolling: true });
  // The holder is created within the first five seconds and the card is issued within the next
  // five, so the steps can be observed separately.
  passTime(5);
  expect(await holderResult(response.createHolderOrderNo)).toMatchObject({
    ifPolling: false,
    holderStatus: 'pass_audit',
  });
  passTime(5);
  expect(spotBalance()).toEqual(['12389', '0']);
  const [card] = await listCards();
  // Only the top-up reaches the card, not its price or the fee. `cardConfigId` is the plain ID 1,
  // although the application said 101.
  expect(card).toMatchObject({ status: '5', balance: '100', cardConfigId: 1 });
  // Four digits, eight stars and four digits: the middle of the 16-digit number stays hidden.
  expect(card.cardNumber).toMatch(/^4000\*{8}\d{4}$/);
  const { records } = await server.requestData('spot/api/user/assets/spot/getRecordList', {
    recordType: 'CARD_TRANSACTION',
    startTime: '2026-05-20T00:00:00Z',
    endTime: '2026-05-21T00:00:00Z',
  });
  // The spot history shows a single record for the whole cost. The card's fee is part of the
  // amount and isn't reported as `fee`.
  expect(records).toMatchObject([{ changeAmount: '-111.5', fee: '0' }]);

  // The holder exists by now, so a further card of the same type doesn't create it again.
  const secondApplication = await request('openCardRecharge', application({ holderId }));
  expect(secondApplication).toMatchObject({ createHolder: false });
});

test("accepts a personal card only with valid documents, the user's own photos and an adult holder", async () => {
  const complete = await personalDetails();
  // Each row spoils one field of otherwise complete details, and the error must name that field.
  // The expiry date lies 19 days before the test's date.
  for (const [name, value] of [
    ['idHoldId', (await upload('10000002')).fileId],
    ['idNumber', 'C'],
    ['mobile', '1234'],
    ['town', 'FR1'],
    ['idNoExpiryDate', '2026-05-01'],
  ]) {
    await expect(request('saveHolderInfo', { ...complete, [`${name}`]: value })).rejects.toThrow(
      name,
    );
  }
  // This person turns 18 three days after the test's date, so is still 17.
  expect(await codeOf('saveHolderInfo', { ...complete, birthday: '2008-05-23' })).toBe('39002');
  // The response calls the expiry date `idExpiryDate`, while the request calls it
  // `idNoExpiryDate`.
  const { holderId, idFrontIdUrl, ...saved } = await request('saveHolderInfo', complete);
  expect(saved).toMatchObject({ status: 'pass_audit', idExpiryDate: '2030-01-01' });
  // Photos of identity documents must not stay in a cache.
  expect((await fetch(idFrontIdUrl)).headers.get('cache-control')).toBe('no-store');

  // The personal card costs 15 and its fee is 1%, so the total is 100 + 1 + 15 = 116.
  const amounts = { cardPrice: '15', fee: 1, openCardTotalAmount: 116 };
  const personalApplication = application({ holderId, cardTypeId: 102, ...amounts });
  // `openCard` refuses this application, while `openCardRecharge` accepts the same body. Unlike
  // for the first business card, no holder is created along with it.
  expect(await codeOf('openCard', personalApplication)).toBe('10001');
  expect(await request('openCardRecharge', personalApplication)).toMatchObject({
    createHolder: false,
  });
  passTime(10);
  expect(await listCards()).toMatchObject([{ status: '5', cardConfigId: 2 }]);
});

test("returns the holder's data only to the user who has entered it, and locks the data once the holder is approved", async () => {
  await saveBusinessHolder();
  // The second save succeeds but changes nothing, as the holder is already approved. The name read
  // below is still 'Erika'.
  await saveBusinessHolder({ firstName: 'Another' });
  const { holderCardVo, ip } = await request('cardDetail?id=1');
  expect(holderCardVo).toMatchObject({ firstName: 'Erika', town: 'DE1' });
  expect(ip).not.toBe('');
  expect(await request('cardDetail?id=1', null, '10000002')).not.toHaveProperty('holderCardVo');
  setOutcome('holder refused');
  // Uses another card type because the holder saved above is approved and can no longer be
  // refused.
  const { merchantOrderNo } = await saveBusinessHolder({ cardTypeId: 103 });
  const resubmitted = await saveBusinessHolder({ cardTypeId: 103, firstName: 'Another' });
  expect(resubmitted).toMatchObject({ status: 'reject', firstName: 'Another' });
  // A refused holder can be corrected, and each submission gets its own order number.
  expect(resubmitted.merchantOrderNo).not.toBe(merchantOrderNo);
});

// In the row below the minimum, fee and total are right (49.99 + 0.74985 + 10 = 60.73985), so just
// the limit of 50 is broken. The row with 100.001 keeps the old fee and total, so its code shows
// that the decimals are checked before the amounts.
test.each([
  ['a wrong price', { cardPrice: '9' }, '39004'],
  ['a wrong fee', { fee: 1 }, '39004'],
  ['a wrong total', { openCardTotalAmount: 111 }, '39004'],
  [
    'a first top-up below the minimum',
    { rechargeAmount: 49.99, fee: 0.74985, openCardTotalAmount: 60.73985 },
    '39005',
  ],
  ['fractions of a cent', { rechargeAmount: 100.001 }, '10001'],
  ['a wrong verification code', { emailCode: '0' }, '10212'],
  ['the card holder of another user', { holderId: 5 }, '10001'],
])('charges nothing for an application with %s', async (_, changes, code) => {
  const { holderId } = await saveBusinessHolder();
  // The changes come last, so a row can also replace the valid holder.
  expect(await codeOf('openCardRecharge', application({ holderId, ...changes }))).toBe(code);
  expect(spotBalance()).toEqual(['12500.5', '0']);
  // A rejected application leaves no card behind, unlike one that is refused in review, which
  // stays in the list as failed.
  expect(await listCards()).toEqual([]);
});

test('refunds the whole payment if the card is refused, and reports the reason', async () => {
  setOutcome('card refused');
  // `openCard` takes the holder's details and the payment in one request, so no holder is saved
  // beforehand.
  const { createHolderOrderNo } = await request('openCard', { ...PERSON, ...application() });
  passTime(5);
  // Price and fee come back together with the top-up.
  expect(spotBalance()).toEqual(['12500.5', '0']);
  const [card] = await listCards();
  expect(card).toMatchObject({ status: '6', balance: '0' });
  // Polling ends with the same reason that the card shows, so the user reads one explanation in
  // both places.
  expect(await holderResult(createHolderOrderNo)).toMatchObject({
    ifPolling: false,
    holderStatus: 'reject',
    holderRejectReason: card.remark,
  });
});

test('keeps an application pending while its review takes long or never ends', async () => {
  setOutcome('holder waiting');
  const { status, holderId } = await saveBusinessHolder();
  expect(status).toBe('wait_audit');
  // An application needs an approved holder. The same request is accepted once the minute below
  // has passed.
  expect(await codeOf('openCardRecharge', application({ holderId }))).toBe('39003');
  passTime(60);
  setOutcome('endless');
  const { createHolderOrderNo } = await request('openCardRecharge', application({ holderId }));
  // Even an hour later the app is told to keep polling, and the card stays in its first state.
  passTime(3600);
  expect(await holderResult(createHolderOrderNo)).toMatchObject({ ifPolling: true });
  expect(await listCards()).toMatchObject([{ status: '3' }]);
});

test('limits users to three cards, and requires a verified identity', async () => {
  const { holderId } = await saveBusinessHolder();
  // Three cards cost 334.5 of 12500.5, so the fourth application fails because of the limit and
  // not for lack of funds.
  for (let count = 0; count < 3; count++) {
    await request('openCardRecharge', application({ holderId }));
    passTime(10);
  }
  expect(await codeOf('openCardRecharge', application({ holderId }))).toBe('39006');
  // The other user sends valid details but hasn't passed the identity check, which the scenario
  // grants to the demo user alone.
  expect(await codeOf('saveHolderInfo', { ...PERSON, cardTypeId: 101 }, '10000002')).toBe('39001');
});

test('recognises the first visit of a user', async () => {
  // Asking also records the visit, so the same request gives a different answer the second time.
  expect(await request('user/getVisitRecord', {})).toBe(false);
  expect(await request('user/getVisitRecord', {})).toBe(true);
});
