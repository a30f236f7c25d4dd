import { afterAll, beforeEach, expect, test, vi } from 'vitest';
import { type Action, sendOnce } from '@/data/sending';
import { anyTime } from '@/data/sending/testing/anyTime';
import { connectTo } from '@/net/http/testing/connectTo';
import { signInTo } from '@/session/testing/signInTo';
import { FOLLOWER, LEADER, startCopyingDay } from '../../../../sandbox/features/copying/testing';
import { beginScenario } from '../../../../sandbox/scenarios';
import { askOwnLeaderProfile } from '../leaders/leaderProfiles';
import {
  applyingToLead,
  changingLeadSettings,
  changingProfitShare,
  changingPublicProfile,
  givingUpApplication,
  givingUpLeading,
  removingFollower,
} from '.';

const day = await startCopyingDay();
const { server, copy, letLead } = day;
afterAll(() => server.close());

const EMAIL = 'second@tembix.test';
const PROFILE = { nickName: 'Calm', intro: 'Small positions', avatar: '' };

beforeEach(async () => {
  for (const method of ['debug', 'warn', 'error'] as const) {
    vi.spyOn(console, method).mockImplementation(() => {});
  }
  day.begin();
  await connectTo(server);
  await signInTo(server, LEADER);
});

async function lead() {
  letLead();
  await copy('1000');
}

async function beRefused() {
  await sendOnce(applyingToLead(PROFILE, []));
  beginScenario(server.exchange(), 'lead review refused', { email: EMAIL });
}

test.each<[string, () => unknown, Action<unknown>, object | null]>([
  [
    'an application',
    () => {},
    applyingToLead(PROFILE, []),
    { leaderApplyStatus: 0, nickName: 'Calm' },
  ],
  ['giving up an application', beRefused, givingUpApplication(), null],
  ['a new profile', lead, changingPublicProfile(PROFILE), { updateApplyStatus: 0 }],
  [
    'a setting',
    lead,
    changingLeadSettings({ orderPairs: ['ETHUSDT', 'BTCUSDT'], cancelOrderPairs: [] }),
    { orderPairs: ['ETHUSDT', 'BTCUSDT'] },
  ],
  ['privacy', lead, changingLeadSettings({ enableAum: false }), { enableAum: false }],
  [
    'no least amount',
    lead,
    changingLeadSettings({ minSmartFollowAmount: '' }),
    { minSmartFollowAmount: null },
  ],
  ['a profit share', lead, changingProfitShare(25), { profitShareRatio: '25' }],
  [
    'the removal of a follower',
    lead,
    removingFollower(LEADER, { uid: FOLLOWER, nickName: 'Ada' }),
    { followers: 0 },
  ],
  ['giving up leading', lead, givingUpLeading(), { status: 0, followers: 0 }],
])(
  'a lost answer to %s is looked up, and nothing is sent again',
  async (what, prepare, action, holds) => {
    await prepare();
    beginScenario(server.exchange(), 'lost answers', { path: action.path });
    const outcome = await sendOnce({ ...action, key: what });
    expect(outcome).toMatchObject({ kind: 'placed', data: null });
    const own = await askOwnLeaderProfile();
    if (holds) expect(own).toMatchObject(holds);
    else expect(own).toBeNull();
  },
);

test('a setting that never arrived isn’t taken for one that holds', async () => {
  await lead();
  const { find } = changingLeadSettings({ orderPairs: ['ALL'], enableFollowers: false });
  expect(await find.find?.(anyTime)).toBe(false);
  await sendOnce(changingLeadSettings({ enableFollowers: false }));
  expect(await find.find?.(anyTime)).toBe(true);
  await sendOnce(changingLeadSettings({ orderPairs: ['BTCUSDT'] }));
  expect(await find.find?.(anyTime)).toBe(false);
});

test('a profit share of nothing is found where the exchange leaves out what is zero', async () => {
  await lead();
  beginScenario(server.exchange(), 'sparse answers', {});
  const { find } = changingProfitShare(0);
  expect(await find.find?.(anyTime)).toBe(false);
  await sendOnce(changingProfitShare(0));
  expect(await find.find?.(anyTime)).toBe(true);
});
