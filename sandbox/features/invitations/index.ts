import { DAY, HOUR } from '@/lib/dates';
import { forSignedIn, type SignedInCall } from '../../http/route';
import { accountFromOptions } from '../../scenarios/accountFromOptions';
import type { SandboxFeature } from '../Feature';
import { setInviter } from './friends';
import { friendRecords, overview, ranking, rewardRules, rewards } from './responses';
import { payDueRewards, payRewards } from './rewards';

const invitationRoute = (path: string, handle: (call: SignedInCall) => unknown) =>
  forSignedIn('POST', `/spot/api/invitation/${path}`, handle);

const FRIEND_COUNT = 75;

/** Invited friends, and the rewards for inviting them. */
export const invitations: SandboxFeature = {
  routes: [
    invitationRoute('publicConfig', overview),
    invitationRoute('rewardConfig', rewardRules),
    invitationRoute('rewardRankingList', ranking),
    invitationRoute('myInvitations', friendRecords),
    invitationRoute('myInvitationRewards', rewards),
  ],
  scenarios: [
    {
      name: 'invitations',
      about:
        'Adds three pages of invited friends to an account, with the rewards: { "email": "demo@tembix.test" }.',
      begin(exchange, options) {
        const owner = accountFromOptions(exchange, options);
        let inviter = owner;
        for (let index = 0; index < FRIEND_COUNT; index++) {
          const uid = String(30_000_000 + index * 137);
          const nickName = `Friend-${index + 1}`;
          const friend = {
            uid,
            email: `friend${index}@tembix.test`,
            nickName,
            features: new Map(),
          };
          exchange.accounts.add(friend, uid);
          const time = exchange.now() - 20 * DAY + index * 6 * HOUR;
          setInviter(exchange, friend, inviter, time);
          payRewards(exchange, friend, time + HOUR);
          // Every fifth friend invites the next one, so that there are several levels.
          inviter = index % 5 === 0 ? friend : owner;
        }
      },
    },
  ],
  everySecond: payDueRewards,
};
