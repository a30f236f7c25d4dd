import { Decimal } from '@/lib/decimal';
import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import { badParameter, decimalField, optionalText } from '../../http/readBody';
import { accountFromOptions } from '../../scenarios/accountFromOptions';
import type { Scenario } from '../../scenarios/Scenario';
import { lastPriceOf } from '../futures/contracts';
import { futuresAccountOf } from '../futures/FuturesAccount';
import { OrderKind } from '../futures/orders/FuturesOrder';
import { copiesOf } from './copies/Copy';
import { createCopy } from './copies/copyRequests';
import { endCopy, stopLeading, transferToCopy } from './copies/endCopy';
import { addApplicant, beginToLead, type Leader, leaderByAccount } from './leaders/Leader';
import { allLeaders, findLeader } from './leaders/simulatedTraders';
import { finishReview } from './leading/leaderApplication';
import { removeFollowerFromCopy } from './leading/leaderSettings';
import { tradeAt } from './tradeAt';

const LEADER_EMAIL = 'second@tembix.test';

/**
 * Entry price of a long position, relative to the market price. At 20× leverage the position starts
 * with a loss of 12 % of its margin, and stays open for minutes before it reaches its stop loss.
 */
const LOSING_ENTRY_PRICE = new Decimal('1.006');

function openLosingLong({ futuresAccount, exchange }: Leader, relativePrice: Decimal) {
  const contract = exchange.markets.find('futures', 'BTCUSDT');
  if (!contract) throw new Error('Unknown contract: BTCUSDT');
  const price = lastPriceOf(contract, futuresAccount.now()).times(relativePrice).toDecimalPlaces(2);
  const contracts = new Decimal(200);
  const modes = { isCross: true, isSeparate: false, leverage: 20, positionId: null };
  const entry = { contract, opens: true, buys: true, kind: OrderKind.market, price, targets: null };
  tradeAt(futuresAccount, { ...entry, ...modes, volume: contracts }, contracts, price);
}

/** Makes an account a lead trader without a review. */
function makeLeader(exchange: Exchange, account: Account): Leader {
  const leader =
    leaderByAccount(exchange, account) ??
    addApplicant(exchange, account, { intro: 'I trade what I understand, and little of it.' });
  futuresAccountOf(exchange, account).isOpened = true;
  beginToLead(leader);
  return leader;
}

const copyAllPairs = (leader: Leader, follower: Account, amount: Decimal) => {
  const ratios = { takeProfit: 0, stopLoss: 0 };
  const copy = createCopy(leader, follower, { pairs: leader.pairs, followsNewPairs: true, ratios });
  transferToCopy(copy, amount);
  return copy;
};

function leaderFromOptions(exchange: Exchange, options: Record<string, unknown>): Leader {
  const uid = optionalText(options, 'uid');
  const leader = uid
    ? findLeader(exchange, uid)
    : leaderByAccount(
        exchange,
        accountFromOptions(exchange, { email: options.email ?? LEADER_EMAIL }),
      );
  if (!leader) throw badParameter(uid ? 'uid' : 'email');
  return leader;
}

const reviewScenario = (name: string, result: 'accepted' | 'refused'): Scenario => ({
  name,
  about: `The application of an account as a lead trader, or its changed profile, is ${result}: { "email": "demo@tembix.test", "reason": "Too old proofs" }.`,
  begin(exchange, options) {
    const leader = leaderByAccount(exchange, accountFromOptions(exchange, options));
    const reason = optionalText(options, 'reason') ?? 'The proofs are older than three months';
    if (leader) finishReview(leader, result === 'accepted', reason);
  },
});

export const copyingScenarios: readonly Scenario[] = [
  {
    name: 'copied trader',
    about:
      'The second demo account is a lead trader, and the first one copies it: { "amount": "1000", "profitShare": 10 }. With the amount 0, it has no copy.',
    begin(exchange, options) {
      const leader = makeLeader(exchange, accountFromOptions(exchange, { email: LEADER_EMAIL }));
      leader.profitShare = Number(options.profitShare ?? leader.profitShare);
      const follower = accountFromOptions(exchange, options);
      if (options.amount === 0 || copiesOf(exchange, follower).some((copy) => copy.isRunning))
        return;
      const amount = options.amount ? decimalField(options, 'amount') : new Decimal(1000);
      copyAllPairs(leader, follower, amount);
    },
  },
  {
    name: 'ended copies',
    about: 'Adds a dozen ended copies to an account: { "email": "demo@tembix.test" }.',
    begin(exchange, options) {
      const follower = accountFromOptions(exchange, options);
      const isCopied = ({ copies }: Leader) => copies.some((copy) => copy.follower === follower);
      const leaders = allLeaders(exchange).filter((leader) => leader.isActive && !isCopied(leader));
      for (const leader of leaders.slice(0, 12)) {
        endCopy(copyAllPairs(leader, follower, new Decimal(50)));
      }
    },
  },
  {
    name: 'copy near its end',
    about: 'The first demo account copies the second one, with a position close to the stop loss.',
    begin(exchange) {
      const leader = makeLeader(exchange, accountFromOptions(exchange, { email: LEADER_EMAIL }));
      const follower = accountFromOptions(exchange, {});
      const copy =
        leader.runningCopies().find((copy) => copy.follower === follower) ??
        copyAllPairs(leader, follower, new Decimal(1000));
      openLosingLong(leader, LOSING_ENTRY_PRICE);
      copy.settings.ratios = { takeProfit: 50, stopLoss: 20 };
    },
  },
  reviewScenario('lead review passed', 'accepted'),
  reviewScenario('lead review refused', 'refused'),
  {
    name: 'full trader',
    about:
      'A lead trader accepts no more followers: { "uid": "20000001" }. Default: the second demo account.',
    begin(exchange, options) {
      const leader = leaderFromOptions(exchange, options);
      leader.maxFollowers = leader.followerCount;
    },
  },
  {
    name: 'secretive trader',
    about: 'A lead trader hides as many details as possible: { "uid": "20000001" }.',
    begin(exchange, options) {
      const { shows } = leaderFromOptions(exchange, options);
      Object.assign(shows, { aum: false, positionSize: false, followers: false });
    },
  },
  {
    name: 'removed follower',
    about:
      'The second demo account removes the first one as a follower. The copy ends with its last position.',
    begin(exchange, options) {
      const follower = accountFromOptions(exchange, options);
      const copy = leaderByAccount(exchange, accountFromOptions(exchange, { email: LEADER_EMAIL }))
        ?.runningCopies()
        .find((copy) => copy.follower === follower);
      if (copy) removeFollowerFromCopy(copy);
    },
  },
  {
    name: 'closed trader',
    about:
      'A lead trader offers nothing to copy: { "uid": "20000001" }. Default: the second demo account.',
    begin(exchange, options) {
      leaderFromOptions(exchange, options).allowsCopying = false;
    },
  },
  {
    name: 'stopped trader',
    about: 'A lead trader stops, and all copies end: { "uid": "20000001" }.',
    begin: (exchange, options) => stopLeading(leaderFromOptions(exchange, options)),
  },
];
