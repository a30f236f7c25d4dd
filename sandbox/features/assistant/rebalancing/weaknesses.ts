import { weightOf } from '@/lib/assistant';
import type { Decimal } from '@/lib/decimal';
import { ZERO } from '../../../ledger/sumOf';
import type { Desk } from '../../futures/Desk';
import { TriggerKind } from '../../futures/orders/TriggerOrder';
import type { Position } from '../../futures/positions/Position';
import { targetsOf } from '../../futures/targets/targets';
import { equityOf } from '../equity';
import { riskOf } from '../riskSettings/riskPreference';

/** More of the account than this is too much for one position. */
export const MOST_WEIGHT = 0.3;
const USUAL_LEVERAGE = 10;

export const mostLeverageFor = ({ exchange, account }: Desk): number =>
  Math.min(riskOf(exchange, account).leverageLimit || USUAL_LEVERAGE, USUAL_LEVERAGE);

export const weightIn = (desk: Desk, { margin }: Position): Decimal =>
  weightOf(margin, equityOf(desk)) ?? ZERO;

const STOPS: readonly TriggerKind[] = [TriggerKind.stopLoss, TriggerKind.trailing];

/** What makes a position dangerous. */
export const weaknessesOf = (desk: Desk, position: Position) => ({
  isLarge: weightIn(desk, position).gt(MOST_WEIGHT),
  isLevered: position.leverage > mostLeverageFor(desk),
  isUnprotected: !targetsOf(desk, position).some(({ kind }) => STOPS.includes(kind)),
});

/** Trial funds take care of themselves. */
export const ownPositions = (desk: Desk): Position[] =>
  desk.positions.filter(({ byBonus }) => !byBonus);
