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
export const MOST_WEIGHT = 0.3;
const USUAL_LEVERAGE = 10;

export const mostLeverageFor = ({ exchange, account }: FuturesAccount): number =>
  Math.min(riskLimitsOf(exchange, account).leverageLimit || USUAL_LEVERAGE, USUAL_LEVERAGE);

export const weightIn = (futuresAccount: FuturesAccount, { margin }: Position): Decimal =>
  equityShareOf(margin, equityOf(futuresAccount)) ?? ZERO;

const STOPS: readonly TriggerKind[] = [TriggerKind.stopLoss, TriggerKind.trailing];

export const weaknessesOf = (futuresAccount: FuturesAccount, position: Position) => ({
  isLarge: weightIn(futuresAccount, position).gt(MOST_WEIGHT),
  isLevered: position.leverage > mostLeverageFor(futuresAccount),
  isUnprotected: !targetsOf(futuresAccount, position).some(({ kind }) => STOPS.includes(kind)),
});

/** Leaves out positions opened with trial funds: the exchange closes them when the funds end. */
export const positionsWithoutBonus = (futuresAccount: FuturesAccount): Position[] =>
  futuresAccount.positions.filter(({ bonusMargin: byBonus }) => !byBonus);
