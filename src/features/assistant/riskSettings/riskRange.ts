import { Decimal } from '@/lib/decimal';
import type { NullableDecimal } from '@/lib/futures';
import { formatDecimal } from '@/lib/numbers';
import type { RiskMode, RiskPreference } from './riskQueries';

const ZERO = new Decimal(0);
/** One slider step is 0.01 % of the account. */
const STEPS_IN_100_PERCENT = 10_000;

const sliderStepOf = (risk: Decimal): number =>
  Math.round(risk.times(STEPS_IN_100_PERCENT).toNumber());
export const riskAtSliderStep = (steps: number): Decimal =>
  new Decimal(steps).div(STEPS_IN_100_PERCENT);

/** Returns the lowest and highest risk of a mode, in slider steps. */
export function sliderRangeOf({ singleRisk, singleRiskLow, singleRiskHigh }: RiskMode) {
  const low = singleRiskLow ?? ZERO;
  const high = singleRiskHigh ?? singleRisk ?? low;
  return { low: sliderStepOf(low), high: Math.max(sliderStepOf(low), sliderStepOf(high)) };
}

/**
 * Returns the selected risk when the form opens, in slider steps: the saved one if it belongs to
 * this mode, or else the mode's default. Always within the mode's range.
 */
export function initialRiskSteps(mode: RiskMode, saved: RiskPreference): number {
  const { low, high } = sliderRangeOf(mode);
  const savedRisk = saved.riskMode === mode.riskMode ? saved.singleRisk : null;
  const risk = savedRisk ?? mode.singleRisk;
  return risk ? Math.min(high, Math.max(low, sliderStepOf(risk))) : low;
}

const NEARLY_WHOLE = 0.05;

/** Formats a risk as "2%" or "2.5%". */
export function riskText(risk: NullableDecimal): string {
  if (!risk) return '--';
  const percent = risk.times(100);
  const distanceToWhole = percent.minus(percent.toDecimalPlaces(0, Decimal.ROUND_HALF_UP)).abs();
  return `${formatDecimal(percent, distanceToWhole.lt(NEARLY_WHOLE) ? 0 : 1, { mode: 'round' })}%`;
}

/** Returns the index of the saved mode, or else that of the default mode. */
export function selectedModeIndex(
  modes: readonly RiskMode[],
  { riskMode }: RiskPreference,
): number {
  const savedIndex = modes.findIndex((mode) => mode.riskMode === riskMode);
  const defaultIndex = modes.findIndex((mode) => mode.default);
  return Math.max(0, savedIndex >= 0 ? savedIndex : defaultIndex);
}

/**
 * Returns the limits that are saved with a mode. Those that the mode doesn't define keep their
 * saved values.
 */
export const limitsOf = (mode: RiskMode, saved: RiskPreference) => ({
  leverageLimit: mode.leverageLimit ?? saved.leverageLimit ?? 0,
  dailyLossThreshold: (mode.dailyLossThreshold ?? saved.dailyLossThreshold)?.toNumber() ?? 0,
  badHabitMode: saved.badHabitMode ?? 0,
});
