import { Decimal } from '@/lib/decimal';
import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import { badParameter, decimalField, optionalText } from '../../http/readBody';
import { accountIn } from '../../scenarios/accountIn';
import type { Scenario } from '../../scenarios/Scenario';
import { deskOf } from '../futures/Desk';
import { copiesOf } from './Copy';
import { openCopy } from './copyRoutes';
import { endCopy, payIn, stopLeading } from './ending';
import { addLeader, type Leader, ownLeader, Review } from './Leader';
import { allLeaders, findLeader } from './traders';

const LEADER = 'second@tembix.test';

/** Lets an account lead, as if it had been accepted. */
export function letLead(exchange: Exchange, account: Account): Leader {
  const leader =
    ownLeader(exchange, account) ??
    addLeader(exchange, account, { intro: 'I trade what I understand, and little of it.' });
  deskOf(exchange, account).isOpened = true;
  leader.application = Review.accepted;
  leader.isActive = true;
  return leader;
}

export const copyAll = (leader: Leader, follower: Account, amount: Decimal) => {
  const ratios = { takeProfit: 0, stopLoss: 0 };
  const copy = openCopy(leader, follower, { pairs: leader.pairs, followsNew: true, ratios });
  payIn(copy, amount);
  return copy;
};

function leaderIn(exchange: Exchange, options: Record<string, unknown>): Leader {
  const uid = optionalText(options, 'uid');
  const leader = uid
    ? findLeader(exchange, uid)
    : ownLeader(exchange, accountIn(exchange, { email: options.email ?? LEADER }));
  if (!leader) throw badParameter(uid ? 'uid' : 'email');
  return leader;
}

export const copyingScenarios: readonly Scenario[] = [
  {
    name: 'copied trader',
    about:
      'The second demo account leads and the first one copies it: { "amount": "1000", "profitShare": 10 }; 0 for no copy.',
    begin(exchange, options) {
      const leader = letLead(exchange, accountIn(exchange, { email: LEADER }));
      leader.profitShare = Number(options.profitShare ?? leader.profitShare);
      const follower = accountIn(exchange, options);
      if (options.amount === 0 || copiesOf(exchange, follower).some((one) => one.isRunning)) return;
      const amount = options.amount ? decimalField(options, 'amount') : new Decimal(1000);
      copyAll(leader, follower, amount);
    },
  },
  {
    name: 'ended copies',
    about: 'An account has copied a dozen traders before: { "email": "demo@tembix.test" }.',
    begin(exchange, options) {
      const follower = accountIn(exchange, options);
      const isCopied = ({ copies }: Leader) => copies.some((copy) => copy.follower === follower);
      const leaders = allLeaders(exchange).filter((one) => one.isActive && !isCopied(one));
      for (const leader of leaders.slice(0, 12)) {
        endCopy(copyAll(leader, follower, new Decimal(50)));
      }
    },
  },
  {
    name: 'full trader',
    about: 'A lead trader has no room: { "uid": "20000001" }, or the second demo account.',
    begin(exchange, options) {
      const leader = leaderIn(exchange, options);
      leader.maxFollowers = leader.followerCount;
    },
  },
  {
    name: 'secretive trader',
    about: 'A lead trader hides all that can be hidden: { "uid": "20000001" }.',
    begin(exchange, options) {
      const { shows } = leaderIn(exchange, options);
      Object.assign(shows, { aum: false, positionSize: false, followers: false });
    },
  },
  {
    name: 'stopped trader',
    about: 'A lead trader has stopped, and all copies of him with it: { "uid": "20000001" }.',
    begin: (exchange, options) => stopLeading(leaderIn(exchange, options)),
  },
];
