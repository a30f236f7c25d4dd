import { Decimal } from '@/lib/decimal';
import type { Figure } from '@/lib/futures';
import { formatDecimal } from '@/lib/numbers';
import type { RiskMode, RiskPreference } from './riskQueries';

const ZERO = new Decimal(0);
/** The slider counts in steps of 0.01 %. */
const STEPS = 10_000;

const stepsOf = (risk: Decimal): number => Math.round(risk.times(STEPS).toNumber());
export const riskOf = (steps: number): Decimal => new Decimal(steps).div(STEPS);

/** In steps. */
export function rangeOf({ singleRisk, singleRiskLow, singleRiskHigh }: RiskMode) {
  const low = singleRiskLow ?? ZERO;
  const high = singleRiskHigh ?? singleRisk ?? low;
  return { low: stepsOf(low), high: Math.max(stepsOf(low), stepsOf(high)) };
}

/** What the user has saved for a mode, or else its usual risk; always within its range. */
export function firstRisk(mode: RiskMode, saved: RiskPreference): number {
  const { low, high } = rangeOf(mode);
  const own = saved.riskMode === mode.riskMode ? saved.singleRisk : null;
  const wanted = own ?? mode.singleRisk;
  return wanted ? Math.min(high, Math.max(low, stepsOf(wanted))) : low;
}

const NEARLY_WHOLE = 0.05;

/** 2%, 2.5%. */
export function riskText(risk: Figure): string {
  if (!risk) return '--';
  const percent = risk.times(100);
  const isWhole = percent.minus(percent.toDecimalPlaces(0, Decimal.ROUND_HALF_UP)).abs();
  return `${formatDecimal(percent, isWhole.lt(NEARLY_WHOLE) ? 0 : 1, { mode: 'round' })}%`;
}

/** The mode that counts: the saved one, or else the one that everybody begins with. */
export function modeInUse(modes: readonly RiskMode[], { riskMode }: RiskPreference): number {
  const saved = modes.findIndex((mode) => mode.riskMode === riskMode);
  const usual = modes.findIndex((mode) => mode.default);
  return Math.max(0, saved >= 0 ? saved : usual);
}

/** What goes along with a mode. What it doesn't name stays as it is. */
export const limitsOf = (mode: RiskMode, saved: RiskPreference) => ({
  leverageLimit: mode.leverageLimit ?? saved.leverageLimit ?? 0,
  dailyLossThreshold: (mode.dailyLossThreshold ?? saved.dailyLossThreshold)?.toNumber() ?? 0,
  badHabitMode: saved.badHabitMode ?? 0,
});
