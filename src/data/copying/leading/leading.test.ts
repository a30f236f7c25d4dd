import { afterAll, beforeEach, expect, test, vi } from 'vitest';
import { type Action, sendOnce } from '@/data/sending';
import { anyTime } from '@/data/sending/testing/anyTime';
import { connectTo } from '@/net/http/testing/connectTo';
import { signInTo } from '@/session/testing/signInTo';
import {
  FOLLOWER,
  LEADER,
  startCopyingTestExchange,
} from '../../../../sandbox/features/copying/testing';
import { beginScenario } from '../../../../sandbox/scenarios';
import { fetchOwnLeaderProfile } from '../leaders/leaderProfiles';
import {
  applyToLeadAction,
  cancelApplicationAction,
  changeLeadSettingsAction,
  changeProfitShareAction,
  changePublicProfileAction,
  removeFollowerAction,
  stopLeadingAction,
} from '.';

const testExchange = await startCopyingTestExchange();
const { server, startCopy, makeLeader } = testExchange;
afterAll(() => server.close());

const EMAIL = 'second@tembix.test';
const PROFILE = { nickName: 'Calm', intro: 'Small positions', avatar: '' };

beforeEach(async () => {
  for (const method of ['debug', 'warn', 'error'] as const) {
    vi.spyOn(console, method).mockImplementation(() => {});
  }
  testExchange.begin();
  await connectTo(server);
  await signInTo(server, LEADER);
});

async function leadWithFollower() {
  makeLeader();
  await startCopy('1000');
}

async function applyAndGetRefused() {
  await sendOnce(applyToLeadAction(PROFILE, []));
  beginScenario(server.exchange(), 'lead review refused', { email: EMAIL });
}

test.each<[string, () => unknown, Action<unknown>, object | null]>([
  [
    'apply as a lead trader',
    () => {},
    applyToLeadAction(PROFILE, []),
    { leaderApplyStatus: 0, nickName: 'Calm' },
  ],
  ['withdraw the application', applyAndGetRefused, cancelApplicationAction(), null],
  [
    'change the public profile',
    leadWithFollower,
    changePublicProfileAction(PROFILE),
    { updateApplyStatus: 0 },
  ],
  [
    'change the traded contracts',
    leadWithFollower,
    changeLeadSettingsAction({ orderPairs: ['ETHUSDT', 'BTCUSDT'], cancelOrderPairs: [] }),
    { orderPairs: ['ETHUSDT', 'BTCUSDT'] },
  ],
  [
    'hide the assets under management',
    leadWithFollower,
    changeLeadSettingsAction({ enableAum: false }),
    { enableAum: false },
  ],
  [
    'remove the minimum amount for followers',
    leadWithFollower,
    changeLeadSettingsAction({ minSmartFollowAmount: '' }),
    { minSmartFollowAmount: null },
  ],
  [
    'change the profit share',
    leadWithFollower,
    changeProfitShareAction(25),
    { profitShareRatio: '25' },
  ],
  [
    'remove a follower',
    leadWithFollower,
    removeFollowerAction(LEADER, { uid: FOLLOWER, nickName: 'Ada' }),
    { followers: 0 },
  ],
  ['stop leading', leadWithFollower, stopLeadingAction(), { status: 0, followers: 0 }],
])(
  "finds out whether a request to %s went through if the response is missing, and doesn't send it again",
  async (request, prepare, action, expected) => {
    await prepare();
    beginScenario(server.exchange(), 'lost answers', { path: action.path });
    const outcome = await sendOnce({ ...action, key: request });
    expect(outcome).toMatchObject({ kind: 'placed', data: null });
    const profile = await fetchOwnLeaderProfile();
    if (expected) expect(profile).toMatchObject(expected);
    else expect(profile).toBeNull();
  },
);

test("doesn't find a change of settings that the exchange hasn't received", async () => {
  await leadWithFollower();
  const { lookUp } = changeLeadSettingsAction({
    orderPairs: ['ALL'],
    enableFollowers: false,
  });
  expect(await lookUp.find?.(anyTime)).toBe(false);
  await sendOnce(changeLeadSettingsAction({ enableFollowers: false }));
  expect(await lookUp.find?.(anyTime)).toBe(true);
  await sendOnce(changeLeadSettingsAction({ orderPairs: ['BTCUSDT'] }));
  expect(await lookUp.find?.(anyTime)).toBe(false);
});

test('finds a profit share of zero even if the exchange leaves out zeros', async () => {
  await leadWithFollower();
  beginScenario(server.exchange(), 'sparse answers', {});
  const { lookUp } = changeProfitShareAction(0);
  expect(await lookUp.find?.(anyTime)).toBe(false);
  await sendOnce(changeProfitShareAction(0));
  expect(await lookUp.find?.(anyTime)).toBe(true);
});
