/*
 * Checks leading from the outside: requests go to a running sandbox server as the trader or as the
 * follower, and the answers show what each of them may see and do. One server is shared by the
 * tests, and `testExchange.begin` runs before each of them. Named scenarios supply the decisions
 * of reviewers, and moving the exchange's clock replaces real waiting. Several tests depend on the
 * order of their steps, since each request builds on the state that the earlier ones left.
 */
import { afterAll, beforeEach, expect, test } from 'vitest';
import { DAY, SECOND } from '@/lib/dates';
import { beginScenario } from '../../../scenarios';
import { messagesOf } from '../../messages/messages';
import { FOLLOWER, LEADER, startCopyingTestExchange } from '../testing';

const testExchange = await startCopyingTestExchange();
const {
  server,
  requestCopying,
  requestCopyingData,
  tradeAsLeader,
  sellAsLeader,
  startCopy,
  makeLeader,
} = testExchange;

beforeEach(() => testExchange.begin());
afterAll(() => server.close());

const requestAsLeader = (path: string, body?: object) =>
  requestCopying(`leader/${path}`, body, LEADER);
/**
 * Without a `uid` the trader's own record is returned, applications included. The public view asks
 * for the same trader as the follower, so comparing the two shows what is hidden from others.
 */
const ownProfile = () => requestCopyingData('leader/get-by-uid', {}, LEADER);
const publicProfile = () => requestCopyingData('leader/get-by-uid', { uid: LEADER }, FOLLOWER);
const beginReviewScenario = (name: string) =>
  beginScenario(server.exchange(), name, { email: 'second@tembix.test' });

const PNG = Buffer.from('89504e470d0a1a0a', 'hex');

async function upload() {
  const form = new FormData();
  form.append('file', new Blob([PNG], { type: 'image/png' }), 'me.png');
  const { base_image_url, filenameStr } = await server.requestData(
    'spot/api/common/upload_img',
    form,
    LEADER,
  );
  // The server returns the address in two parts. Joined, they are what the avatar field of an
  // application expects.
  return `${base_image_url}${filenameStr}`;
}

test('lets users copy a trader only after the application was accepted', async () => {
  expect(await ownProfile()).toBeNull();
  const avatar = await upload();
  const application = { nickName: 'Calm', intro: 'Small positions', avatar };
  const applyWithAvatar = (avatarUrl: string) =>
    requestAsLeader('apply', { ...application, avatar: avatarUrl });
  // Only uploaded pictures are allowed.
  expect((await applyWithAvatar('https://example.com/me.png')).code).toBe('10001');
  // Here 2 allows separate positions for the contract and 1 merges them.
  const allowSeparatePositions = (isAllowed: boolean) =>
    server.request(
      'futures/api/user/margin_model_edit_v2',
      { contractId: 1, marginModel: 1, mergeSplitFlag: isAllowed ? 2 : 1 },
      LEADER,
    );
  await allowSeparatePositions(true);
  // The setting alone is enough for a refusal, as the trader has no position yet. The message has
  // to name the contract.
  expect(await applyWithAvatar(avatar)).toMatchObject({
    code: '110018',
    msg: expect.stringContaining('BTCUSDT'),
  });
  await allowSeparatePositions(false);
  expect((await applyWithAvatar(avatar)).code).toBe('0');
  // Applicants can't separate their positions.
  expect((await allowSeparatePositions(true)).code).toBe('110017');
  // `leaderApplyStatus` is 0 while the review runs, 1 once accepted and 2 if refused. `status`
  // tells whether the user leads at present.
  expect(await ownProfile()).toMatchObject({ leaderApplyStatus: 0, status: 0, nickName: 'Calm' });
  expect(await publicProfile()).toBeNull();
  // The applicant isn't a lead trader yet.
  expect((await startCopy('1000')).code).toBe('37001');

  beginReviewScenario('lead review refused');
  expect(await ownProfile()).toMatchObject({ leaderApplyStatus: 2 });
  // A refused applicant can apply again without withdrawing first.
  expect((await applyWithAvatar(avatar)).code).toBe('0');
  beginReviewScenario('lead review passed');
  const profile = await publicProfile();
  expect(profile).toMatchObject({ leaderApplyStatus: 1, status: 1, nickName: 'Calm' });
  // Uploads expire after ten minutes, but the avatar must stay available.
  server.exchange().clock.advance(DAY);
  // Scheme and host are replaced by those of the test server, so that the picture is loaded from
  // there whatever host the address names.
  expect((await fetch(profile.avatar.replace(/^.*?:\/\/[^/]+/, server.url))).status).toBe(200);
  expect((await startCopy('1000')).code).toBe('0');
});

test('shows the old profile until the new one has been accepted', async () => {
  makeLeader();
  // An empty avatar is valid: the picture of the account is used instead.
  const change = { nickName: 'Calmer', intro: '', avatar: '' };
  expect((await requestAsLeader('profile/update', change)).code).toBe('0');
  // Even the trader sees the old name during the review; only `updateApplyStatus` shows that a
  // change is waiting.
  expect(await ownProfile()).toMatchObject({ updateApplyStatus: 0, nickName: 'Second' });
  // The first change is still in review.
  expect((await requestAsLeader('profile/update', change)).code).toBe('37013');
  beginReviewScenario('lead review passed');
  expect(await publicProfile()).toMatchObject({ nickName: 'Calmer' });
});

test('hides the new profile of a former lead trader until the application has been accepted', async () => {
  makeLeader();
  // From here on the trader is a former one, whose record and profile still exist.
  await requestAsLeader('cancel-leader');
  const applyAgain = () =>
    requestAsLeader('apply', { nickName: 'Unreviewed', intro: '', avatar: '' });
  expect((await applyAgain()).code).toBe('0');
  // The application is waiting, but others still see the name from before.
  expect(await publicProfile()).toMatchObject({ leaderApplyStatus: 0, nickName: 'Second' });
  await requestAsLeader('give-up-apply');
  // After the withdrawal there is nothing left to accept. An acceptance now must neither publish
  // the dropped name nor make the user a lead trader.
  beginReviewScenario('lead review passed');
  expect(await publicProfile()).toMatchObject({ status: 0, nickName: 'Second' });
  await applyAgain();
  beginReviewScenario('lead review passed');
  // The same application, not withdrawn this time, brings the new name and the active status
  // together.
  expect(await publicProfile()).toMatchObject({ status: 1, nickName: 'Unreviewed' });
});

test("adds newly listed contracts to a lead trader's pairs, and removes delisted ones", async () => {
  makeLeader();
  // Starts from a single pair, so that a growing number can only come from newly listed contracts.
  await requestAsLeader('settings/update', { orderPairs: ['BTCUSDT'] });
  const pairCountIn = async (scenario: string) => {
    beginScenario(server.exchange(), scenario, {});
    // Pairs are compared once per second, so the clock has to move before the new contracts show
    // up.
    server.exchange().clock.advance(SECOND);
    return (await publicProfile()).orderPairs.length;
  };
  // The second round makes sure that contracts which were removed are added again when they
  // return.
  for (let round = 0; round < 2; round++) {
    expect(await pairCountIn('default')).toBe(1);
    expect(await pairCountIn('large exchange')).toBe(1001);
  }
});

test('applies changed settings immediately, but none of them if one is invalid', async () => {
  makeLeader();
  const change = (body: object) => requestAsLeader('settings/update', body);
  // The trader's own `autoFollowNewPairs` concerns newly listed contracts. The field of the same
  // name in the copy below concerns pairs that the trader adds.
  await change({ orderPairs: ['BTCUSDT'], cancelOrderPairs: [], autoFollowNewPairs: false });
  await startCopy('1000', { autoFollowNewPairs: true });
  // `enableAum` is valid by itself and comes first in the request. It must still be dropped
  // because of the unknown pair.
  expect((await change({ enableAum: false, orderPairs: ['NOPE'] })).code).toBe('10001');
  expect(await publicProfile()).toMatchObject({ enableAum: 1, orderPairs: ['BTCUSDT'] });
  await change({ orderPairs: ['BTCUSDT', 'ETHUSDT'] });
  expect(await requestCopyingData('follower/query-info', { leaderUid: LEADER })).toMatchObject({
    followPairs: ['BTCUSDT', 'ETHUSDT'],
  });
  await change({ enableContractOrder: false });
  // The trader can still trade after switching copying off, but the follower must get no position
  // from it.
  await tradeAsLeader(60_000, '1000');
  const { total } = await requestCopyingData(
    `follower/contract/current/position?leaderUid=${LEADER}`,
  );
  expect(total).toBe(0);
  // The maximum is 30 percent.
  expect((await requestAsLeader('profit-share/update', { profitShareRatio: '31' })).code).toBe(
    '10001',
  );
});

test('shows a profit share as pending, then in the records of its day and of the spot account', async () => {
  makeLeader();
  await startCopy('1000');
  await tradeAsLeader(60_000, '1000');
  // Raised while the position is open. Open positions keep the old share, so the expected amount
  // is still based on the share from before.
  await requestAsLeader('profit-share/update', { profitShareRatio: '30' });
  await sellAsLeader(63_000, '1000');
  const pending = await requestCopyingData(
    'leader/profit/share/pending',
    { page: 1, pageSize: 20 },
    LEADER,
  );
  expect(pending.list).toMatchObject([{ uid: FOLLOWER, profitAmount: '2.9385' }]);
  expect(await requestCopyingData('leader/profit/share/pendingTotalAmount', {}, LEADER)).toEqual({
    data: '2.9385',
  });
  // Half a day is enough to reach the next calendar day, on which the pending amount is settled.
  server.exchange().clock.advance(DAY / 2);
  const month = { year: 2026, month: 5 };
  // The day of the trade shows zero because the amount belongs to the day of the settlement. The
  // total is a number, while the values of the days are strings.
  expect(await requestCopyingData('leader/profit/share/history', month, LEADER)).toEqual({
    totalProfit: 2.9385,
    data: { '2026-05-20': '0', '2026-05-21': '2.9385' },
  });
  const onDay = { date: '2026-05-21', page: 1, pageSize: 20 };
  expect(
    await requestCopyingData('leader/profit/share/history-one-day', onDay, LEADER),
  ).toMatchObject({
    total: 1,
    list: [{ uid: FOLLOWER, profitAmount: '2.9385' }],
  });
  const { records } = await server.requestData(
    'spot/api/user/assets/spot/getRecordList',
    { startTime: '2026-05-21', endTime: '2026-05-21', pageNum: 1, pageSize: 10 },
    LEADER,
  );
  // The settled amount also has to arrive in the trader's spot account, as a transfer.
  expect(records).toMatchObject([
    {
      recordType: 'EX_TRANSFER',
      changeType: 'co.follow.profit.settle.in',
      changeAmount: '2.9385',
    },
  ]);
});

test('notifies followers when the profit share rises, and only then', async () => {
  makeLeader();
  await startCopy('1000');
  const countMessages = () => {
    const follower = server.exchange().accounts.find(FOLLOWER);
    return follower ? messagesOf(server.exchange(), follower).all.length : 0;
  };
  // Counted after the copy has started, so that messages sent at the start don't matter.
  const before = countMessages();
  const changeShare = (profitShareRatio: string) =>
    requestAsLeader('profit-share/update', { profitShareRatio });
  await changeShare('5');
  // The repeated call covers a share that stays the same, which isn't a rise.
  await changeShare('5');
  expect(countMessages()).toBe(before);
  await changeShare('30');
  expect(countMessages()).toBe(before + 1);
});

test('keeps the positions of a removed follower, and ends all copies when the trader stops leading', async () => {
  makeLeader({ profitShare: 0 });
  await startCopy('1000');
  // Asked as the follower: someone with a running copy can't apply as a lead trader.
  expect((await requestCopyingData('leader/check-can-apply')).canApply).toBe(false);
  await tradeAsLeader(60_000, '1000');
  // Lead traders can't stop while they have open positions.
  expect((await requestAsLeader('cancel-leader')).code).toBe('37015');
  expect((await requestAsLeader(`follower/remove?followerUid=${FOLLOWER}`)).code).toBe('0');
  expect(await publicProfile()).toMatchObject({ followers: 0, isFollowed: false });
  // The copy goes on after the removal, because its position is still open.
  expect((await requestCopyingData('follower/contract/current/list')).total).toBe(1);
  // Removed followers can't add money.
  const addition = { leaderUid: LEADER, amount: '10', updateType: 1 };
  expect((await requestCopying('follower/update-follow-amount', addition)).code).toBe('37018');
  await tradeAsLeader(60_000, '1000');
  const openPositions = await requestCopyingData(
    `follower/contract/current/position?leaderUid=${LEADER}`,
  );
  // The trader has bought twice, but the follower's volume is still that of the first trade, so
  // the second wasn't copied.
  expect(openPositions.list).toMatchObject([{ volume: '100' }]);
  // Closes both purchases of the trader. This also closes the follower's last position and thereby
  // ends the copy.
  await sellAsLeader(60_000, '2000');
  expect((await requestCopyingData('follower/contract/current/list')).total).toBe(0);
  expect(testExchange.spotBalanceOf(FOLLOWER).toString()).toBe('12499.9');
  // Removed followers have to wait for a day before they can copy the trader again.
  expect((await startCopy('1000')).code).toBe('37005');
  server.exchange().clock.advance(DAY);
  expect((await startCopy('1000')).code).toBe('0');
  // Allowed now that the trader has no open position. It ends the new copy too.
  expect((await requestAsLeader('cancel-leader')).code).toBe('0');
  expect((await requestCopyingData('follower/contract/current/list')).total).toBe(0);
  // Nothing was traded during the second copy, so its money returns in full and the balance is the
  // same as after the first.
  expect(testExchange.spotBalanceOf(FOLLOWER).toString()).toBe('12499.9');
  expect(await publicProfile()).toMatchObject({ status: 0 });
});
