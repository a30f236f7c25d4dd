import { DAY } from '@/lib/dates';
import type { Account } from '../../../accounts';
import type { Exchange } from '../../../Exchange';
import { type Desk, deskOf } from '../../futures/Desk';
import { profileOf } from '../../session';
import { exchangeState } from '../../state';
import type { Copy } from '../copies/Copy';

/** How an application, or a new profile, stands. */
export const Review = { waiting: 0, accepted: 1, refused: 2 } as const;
export type Review = (typeof Review)[keyof typeof Review];

export interface Profile {
  readonly nickName: string;
  readonly intro: string;
  /** An address, or the file of a picture that the exchange has drawn. */
  readonly avatar: string;
}

/** Who trades by himself also has followers from before the exchange was started. */
export interface FormerFollower {
  readonly uid: string;
  readonly nickName: string;
  readonly since: number;
  readonly until: number | null;
  readonly principal: number;
}

/** What others may see of him. */
export interface Privacy {
  aum: boolean;
  positionSize: boolean;
  followers: boolean;
}

/** Somebody who is copied, has been, or has asked to be. */
export class Leader {
  application: Review = Review.waiting;
  isActive = false;
  /** Null for who has only asked so far. */
  since: number | null = null;
  /** What is looked at before others see it. */
  newProfile: { readonly profile: Profile; readonly review: Review } | null = null;
  /** In whole percent of what positions bring to his followers. */
  profitShare = 10;
  leadsOrders = true;
  leadsNew = true;
  pairs: readonly string[];
  /** Empty for none. */
  minAmount = '50';
  maxFollowers = 100;
  readonly shows: Privacy = { aum: true, positionSize: true, followers: true };
  copies: Copy[] = [];
  /** When he has removed whom. */
  readonly removed = new Map<string, number>();
  formerFollowers: readonly FormerFollower[] = [];
  readonly desk: Desk;

  constructor(
    readonly exchange: Exchange,
    readonly account: Account,
    public profile: Profile,
  ) {
    this.desk = deskOf(exchange, account);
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

  /** Whom he has removed no longer counts, though the copy may still hold something. */
  presentCopies = () => this.runningCopies().filter(({ isRemoved }) => !isRemoved);

  get followerCount() {
    const former = this.formerFollowers.filter(({ until }) => until === null);
    return former.length + this.presentCopies().length;
  }

  get isFull() {
    return this.followerCount >= this.maxFollowers;
  }
}

/** From now on others can copy him. */
export function beginToLead(leader: Leader) {
  leader.application = Review.accepted;
  leader.isActive = true;
  leader.since ??= leader.exchange.now();
}

/** All that can be copied. */
export const copyablePairs = ({ markets }: Exchange): readonly string[] =>
  markets
    .all('futures')
    .filter(({ quote }) => quote === 'USDT')
    .map(({ symbol }) => symbol);

export const leadersOf = exchangeState('lead traders', () => new Map<string, Leader>());

export const ownLeader = (exchange: Exchange, { uid }: Account): Leader | null =>
  leadersOf(exchange).get(uid) ?? null;

/** Copies can't follow positions that stand side by side. */
export function mustMerge(exchange: Exchange, account: Account): boolean {
  const leader = ownLeader(exchange, account);
  return leader !== null && (leader.isActive || leader.application === Review.waiting);
}

/** Lets somebody lead who hasn't done so yet. */
export function addLeader(exchange: Exchange, account: Account, profile?: Partial<Profile>) {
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
