import { pendingShare, shareOf, type TargetRatios } from '@/lib/copying';
import { DAY } from '@/lib/dates';
import type { Decimal } from '@/lib/decimal';
import { realisedProfit } from '@/lib/futures';
import type { Account } from '../../../accounts';
import { sumOf, ZERO } from '../../../ledger/sumOf';
import { balanceOf, profitOf } from '../../futures/account/money';
import { type Desk, openUnattended } from '../../futures/Desk';
import type { Position } from '../../futures/positions/Position';
import { accountState, exchangeState } from '../../state';
import type { Leader } from '../leaders/Leader';

export const COIN = 'USDT';

/** A copy's part in one of the lead trader's positions. */
export interface Part {
  /** The lead trader's share, as it was when the position began. */
  readonly profitShare: number;
  /** The copy's own position; null until there is a whole contract of it. */
  positionId: number | null;
  /** Parts of a contract that are still to be opened, and to be closed. */
  toOpen: Decimal;
  toClose: Decimal;
}

export interface CopySettings {
  pairs: readonly string[];
  followsNew: boolean;
  ratios: TargetRatios;
}

const numbers = exchangeState('copy numbers', () => ({ last: 0 }));

/**
 * What one user has with one lead trader, with a futures account of its own. Whoever comes back to a
 * lead trader has a new one.
 */
export class Copy {
  readonly account: Account;
  readonly desk: Desk;
  readonly startedAt: number;
  endedAt: number | null = null;
  /** The lead trader wants it to end: nothing new is copied. */
  isRemoved = false;
  paidShare = ZERO;
  readonly parts = new Map<Position, Part>();
  /** The share of each position, also of closed ones. */
  readonly shares = new Map<number, number>();

  constructor(
    readonly leader: Leader,
    readonly follower: Account,
    public settings: CopySettings,
  ) {
    const { exchange } = leader;
    this.startedAt = exchange.now();
    const count = numbers(exchange);
    count.last += 1;
    this.account = { uid: `copy-${count.last}`, email: '', nickName: '', features: new Map() };
    this.desk = openUnattended(exchange, this.account, follower);
    this.desk.setAside = (coin) => (coin === COIN ? this.pendingShare : ZERO);
    leader.copies.push(this);
    copiesOf(exchange, follower).push(this);
  }

  get isRunning() {
    return this.endedAt === null;
  }

  get days() {
    return Math.floor(((this.endedAt ?? this.leader.exchange.now()) - this.startedAt) / DAY);
  }

  /** The lead trader's part of all that was booked for positions, less what has been paid: below 0 after losses. */
  get owedShare(): Decimal {
    const { closed, positions } = this.desk;
    const all = sumOf([...closed, ...positions], (position) =>
      shareOf(realisedProfit(position) ?? ZERO, this.shares.get(position.id) ?? 0),
    );
    return all.minus(this.paidShare);
  }

  get pendingShare() {
    return this.isRunning ? pendingShare(this.owedShare) : ZERO;
  }

  /** Without what is set aside for the lead trader. */
  get balance() {
    return balanceOf(this.desk, COIN).minus(this.pendingShare);
  }

  get unrealised() {
    return sumOf(this.desk.positions, (position) => profitOf(this.desk, position));
  }

  get realised() {
    const { closed, positions } = this.desk;
    return sumOf([...closed, ...positions], (position) => realisedProfit(position) ?? ZERO);
  }

  get profitShare() {
    return this.paidShare.plus(this.pendingShare);
  }

  /** What the user has put in and not taken out. */
  get principal() {
    const paid = this.leader.exchange.ledger
      .recordsOf(this.account)
      .filter(({ isPayment }) => isPayment);
    return sumOf(paid, ({ amount }) => amount);
  }
}

/** All that a user has ever had, the latest last; of each lead trader one at most runs. */
export const copiesOf = accountState('copies', () => [] as Copy[]);

export const equityOf = (desk: Desk): Decimal => {
  const positions = desk.positions.filter(({ contract }) => contract.quote === COIN);
  return balanceOf(desk, COIN)
    .minus(desk.setAside(COIN))
    .plus(sumOf(positions, (position) => profitOf(desk, position)));
};
