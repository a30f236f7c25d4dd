import { equityShareOf } from '@/lib/assistant';
import type { Decimal } from '@/lib/decimal';
import { ZERO } from '../../../ledger/sumOf';
import type { FuturesAccount } from '../../futures/FuturesAccount';
import { TriggerKind } from '../../futures/orders/TriggerOrder';
import type { Position } from '../../futures/positions/Position';
import { targetsOf } from '../../futures/targets/targets';
import { equityOf } from '../equity';
import { riskLimitsOf } from '../riskSettings/riskPreference';

/** Maximum share of the account's value that one position should use as margin. */
export const MAX_WEIGHT = 0.3;
const MAX_ADVISED_LEVERAGE = 10;

export const maxAdvisedLeverage = ({ exchange, account }: FuturesAccount): number =>
  Math.min(
    riskLimitsOf(exchange, account).leverageLimit || MAX_ADVISED_LEVERAGE,
    MAX_ADVISED_LEVERAGE,
  );

/** Returns the margin of a position as a share of the account's value. */
export const weightIn = (futuresAccount: FuturesAccount, { margin }: Position): Decimal =>
  equityShareOf(margin, equityOf(futuresAccount)) ?? ZERO;

const STOPS: readonly TriggerKind[] = [TriggerKind.stopLoss, TriggerKind.trailing];

export const weaknessesOf = (futuresAccount: FuturesAccount, position: Position) => ({
  isLarge: weightIn(futuresAccount, position).gt(MAX_WEIGHT),
  isOverleveraged: position.leverage > maxAdvisedLeverage(futuresAccount),
  isUnprotected: !targetsOf(futuresAccount, position).some(({ kind }) => STOPS.includes(kind)),
});

/** Leaves out positions opened with a bonus: the exchange closes them when the bonus ends. */
export const positionsWithoutBonus = (futuresAccount: FuturesAccount): Position[] =>
  futuresAccount.positions.filter(({ bonusMargin }) => !bonusMargin);
