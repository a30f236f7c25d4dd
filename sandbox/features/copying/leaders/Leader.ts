import { DAY } from '@/lib/dates';
import type { Account } from '../../../accounts';
import type { Exchange } from '../../../Exchange';
import { type FuturesAccount, futuresAccountOf } from '../../futures/FuturesAccount';
import { profileOf } from '../../session';
import { defineExchangeState } from '../../state';
import type { Copy } from '../copies/Copy';

/** Status of an application to become a lead trader, or of a changed profile. */
export const LeaderReview = { waiting: 0, accepted: 1, refused: 2 } as const;
export type LeaderReview = (typeof LeaderReview)[keyof typeof LeaderReview];

export interface LeaderProfile {
  readonly nickName: string;
  readonly intro: string;
  /** URL, or the file name of a picture that the exchange generates. */
  readonly avatar: string;
}

/** Invented follower without an account. Only simulated lead traders have them. */
export interface SimulatedFollower {
  readonly uid: string;
  readonly nickName: string;
  readonly since: number;
  /** Null if the user still follows the trader. */
  readonly until: number | null;
  readonly principal: number;
}

/** What other users may see of a lead trader. */
export interface LeaderPrivacy {
  aum: boolean;
  positionSize: boolean;
  followers: boolean;
}

/** A user who is a lead trader, was one, or has applied to become one. */
export class Leader {
  application: LeaderReview = LeaderReview.waiting;
  isActive = false;
  /**
   * Time at which the user first became a lead trader. Null until an application has been accepted.
   */
  since: number | null = null;
  /** Changed profile, which other users see only after it has passed its review. */
  newProfile: { readonly profile: LeaderProfile; readonly review: LeaderReview } | null = null;
  /** Lead trader's share of the followers' profits, in whole percent. */
  profitShare = 10;
  allowsCopying = true;
  /** Whether newly listed pairs are added to `pairs` automatically. */
  leadsNewPairs = true;
  /** Pairs in which followers can copy this trader. */
  pairs: readonly string[];
  /** Minimum amount of a copy in USDT. Empty if the lead trader sets none. */
  minAmount = '50';
  maxFollowers = 100;
  readonly shows: LeaderPrivacy = { aum: true, positionSize: true, followers: true };
  copies: Copy[] = [];
  /** Time of removal by follower UID. Removed followers can't copy this trader again for a day. */
  readonly removedFollowers = new Map<string, number>();
  simulatedFollowers: readonly SimulatedFollower[] = [];
  readonly futuresAccount: FuturesAccount;

  constructor(
    readonly exchange: Exchange,
    readonly account: Account,
    public profile: LeaderProfile,
  ) {
    this.futuresAccount = futuresAccountOf(exchange, account);
    this.pairs = copyablePairs(exchange);
  }

  get uid() {
    return this.account.uid;
  }

  get days() {
    const now = this.exchange.now();
    return Math.floor((now - (this.since ?? now)) / DAY);
  }

  runningCopies = () => this.copies.filter((copy) => copy.isRunning);

  /** Excludes removed followers, although their copies may still hold positions. */
  presentCopies = () => this.runningCopies().filter(({ isRemoved }) => !isRemoved);

  get followerCount() {
    const simulated = this.simulatedFollowers.filter(({ until }) => until === null);
    return simulated.length + this.presentCopies().length;
  }

  get isFull() {
    return this.followerCount >= this.maxFollowers;
  }
}

/** Lets other users copy this trader from now on. */
export function beginToLead(leader: Leader) {
  leader.application = LeaderReview.accepted;
  leader.isActive = true;
  leader.since ??= leader.exchange.now();
}

export const copyablePairs = ({ markets }: Exchange): readonly string[] =>
  markets
    .all('futures')
    .filter(({ quote }) => quote === 'USDT')
    .map(({ symbol }) => symbol);

export const leadersOf = defineExchangeState('lead traders', () => new Map<string, Leader>());

export const leaderByAccount = (exchange: Exchange, { uid }: Account): Leader | null =>
  leadersOf(exchange).get(uid) ?? null;

/**
 * Returns whether the user has to merge all positions on the same side of a contract. Lead traders
 * and applicants can't keep them separate.
 */
export function mustMergePositions(exchange: Exchange, account: Account): boolean {
  const leader = leaderByAccount(exchange, account);
  return leader !== null && (leader.isActive || leader.application === LeaderReview.waiting);
}

/** Adds an application for an account that has none. `beginToLead` accepts it. */
export function addApplicant(
  exchange: Exchange,
  account: Account,
  profile?: Partial<LeaderProfile>,
) {
  const { nickName, avatarUrl } = profileOf(exchange, account);
  const leader = new Leader(exchange, account, {
    nickName,
    intro: '',
    avatar: typeof avatarUrl === 'string' ? avatarUrl : '',
    ...profile,
  });
  leadersOf(exchange).set(account.uid, leader);
  return leader;
}
