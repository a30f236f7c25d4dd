import { equityShareOf } from '@/lib/assistant';
import type { Decimal } from '@/lib/decimal';
import { ZERO } from '../../../ledger/sumOf';
import type { Desk } from '../../futures/Desk';
import { TriggerKind } from '../../futures/orders/TriggerOrder';
import type { Position } from '../../futures/positions/Position';
import { targetsOf } from '../../futures/targets/targets';
import { equityOf } from '../equity';
import { riskLimitsOf } from '../riskSettings/riskPreference';

/** Maximum share of the account's value that one position should use as margin. */
export const MOST_WEIGHT = 0.3;
const USUAL_LEVERAGE = 10;

export const mostLeverageFor = ({ exchange, account }: Desk): number =>
  Math.min(riskLimitsOf(exchange, account).leverageLimit || USUAL_LEVERAGE, USUAL_LEVERAGE);

export const weightIn = (desk: Desk, { margin }: Position): Decimal =>
  equityShareOf(margin, equityOf(desk)) ?? ZERO;

const STOPS: readonly TriggerKind[] = [TriggerKind.stopLoss, TriggerKind.trailing];

export const weaknessesOf = (desk: Desk, position: Position) => ({
  isLarge: weightIn(desk, position).gt(MOST_WEIGHT),
  isLevered: position.leverage > mostLeverageFor(desk),
  isUnprotected: !targetsOf(desk, position).some(({ kind }) => STOPS.includes(kind)),
});

/** Leaves out positions opened with trial funds: the exchange closes them when the funds end. */
export const positionsWithoutBonus = (desk: Desk): Position[] =>
  desk.positions.filter(({ byBonus }) => !byBonus);
