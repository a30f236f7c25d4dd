import { leaderShareOf, pendingShare, type TargetRatios } from '@/lib/copying';
import { DAY } from '@/lib/dates';
import type { Decimal } from '@/lib/decimal';
import { realisedProfit } from '@/lib/futures';
import type { Account } from '../../../accounts';
import { sumOf, ZERO } from '../../../ledger/sumOf';
import { balanceOf, unrealisedProfitOf } from '../../futures/account/money';
import { type FuturesAccount, openFuturesAccountWithoutUser } from '../../futures/FuturesAccount';
import type { Position } from '../../futures/positions/Position';
import { defineAccountState, defineExchangeState } from '../../state';
import type { Leader } from '../leaders/Leader';

export const COPY_COIN = 'USDT';

/** State of a copy for one of the lead trader's positions. */
export interface PositionCopy {
  /** Lead trader's profit share in percent, as it was when the position was opened. */
  readonly profitShare: number;
  /** ID of the copy's own position. Null until the copy has opened at least one whole contract. */
  positionId: number | null;
  /**
   * Fractions of a contract that are left over from earlier trades, still to be opened or closed.
   */
  toOpen: Decimal;
  toClose: Decimal;
}

export interface CopySettings {
  pairs: readonly string[];
  followsNewPairs: boolean;
  ratios: TargetRatios;
}

const copyCounter = defineExchangeState('copy numbers', () => ({ last: 0 }));

/**
 * A user's copy of a lead trader, with its own futures account. Copying the same trader again
 * creates a new `Copy`.
 */
export class Copy {
  readonly account: Account;
  readonly futuresAccount: FuturesAccount;
  readonly startedAt: number;
  endedAt: number | null = null;
  /**
   * Whether the lead trader has removed the follower. The copy opens nothing more, and ends with
   * its last open position.
   */
  isRemoved = false;
  /** Profit share in USDT that the lead trader has already received. */
  paidShare = ZERO;
  readonly positionCopies = new Map<Position, PositionCopy>();
  /** Profit share in percent by position ID, including closed positions. */
  readonly profitSharePercents = new Map<number, number>();

  constructor(
    readonly leader: Leader,
    readonly follower: Account,
    public settings: CopySettings,
  ) {
    const { exchange } = leader;
    this.startedAt = exchange.now();
    const count = copyCounter(exchange);
    count.last += 1;
    this.account = { uid: `copy-${count.last}`, email: '', nickName: '', features: new Map() };
    this.futuresAccount = openFuturesAccountWithoutUser(exchange, this.account, follower);
    this.futuresAccount.owedAmountOf = (coin) => (coin === COPY_COIN ? this.pendingShare : ZERO);
    leader.copies.push(this);
    copiesOf(exchange, follower).push(this);
  }

  get isRunning() {
    return this.endedAt === null;
  }

  get days() {
    return Math.floor(((this.endedAt ?? this.leader.exchange.now()) - this.startedAt) / DAY);
  }

  /**
   * Lead trader's share of all realised profits, minus what has been paid. Negative after losses.
   */
  get owedShare(): Decimal {
    const { closedPositions, positions } = this.futuresAccount;
    const all = sumOf([...closedPositions, ...positions], (position) =>
      leaderShareOf(
        realisedProfit(position) ?? ZERO,
        this.profitSharePercents.get(position.id) ?? 0,
      ),
    );
    return all.minus(this.paidShare);
  }

  /** Part of the balance that is reserved for the lead trader: `owedShare`, but never negative. */
  get pendingShare() {
    return this.isRunning ? pendingShare(this.owedShare) : ZERO;
  }

  /** Excludes the pending profit share of the lead trader. */
  get balance() {
    return balanceOf(this.futuresAccount, COPY_COIN).minus(this.pendingShare);
  }

  get unrealised() {
    return sumOf(this.futuresAccount.positions, (position) =>
      unrealisedProfitOf(this.futuresAccount, position),
    );
  }

  get realised() {
    const { closedPositions, positions } = this.futuresAccount;
    return sumOf(
      [...closedPositions, ...positions],
      (position) => realisedProfit(position) ?? ZERO,
    );
  }

  /** Total profit share in USDT, paid and pending. */
  get profitShare() {
    return this.paidShare.plus(this.pendingShare);
  }

  /** USDT that the follower has transferred into the copy, minus transfers back. */
  get principal() {
    const transfers = this.leader.exchange.ledger
      .recordsOf(this.account)
      .filter(({ isExcludedFromProfit }) => isExcludedFromProfit);
    return sumOf(transfers, ({ amount }) => amount);
  }
}

/**
 * All copies that a user has ever started, oldest first. At most one per lead trader is running.
 */
export const copiesOf = defineAccountState('copies', () => [] as Copy[]);

export const usdtEquityOf = (futuresAccount: FuturesAccount): Decimal => {
  const positions = futuresAccount.positions.filter(({ contract }) => contract.quote === COPY_COIN);
  return balanceOf(futuresAccount, COPY_COIN)
    .minus(futuresAccount.owedAmountOf(COPY_COIN))
    .plus(sumOf(positions, (position) => unrealisedProfitOf(futuresAccount, position)));
};
