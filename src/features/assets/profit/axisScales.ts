import type { AxisScale } from '@/ui-kit/LineChart/axisScale';

const STEPS = 6;

/**
 * Returns how many of the six steps are below zero, depending on the share of the losses in the
 * whole range.
 */
function countStepsBelowZero(low: number, high: number): number {
  // Losses or gains of up to 2% need only one step on their side.
  if (low >= -2) return 1;
  if (high <= 2) return 5;
  const share = -low / (Math.abs(low) + Math.abs(high));
  return [0.25, 0.375, 0.625, 0.75].filter((bound) => share >= bound).length + 1;
}

/** Returns the axis for rates in percent. Zero is always one of its marks. */
export function rateScale(rates: readonly number[]): AxisScale {
  const [lowest, highest] = rates.length > 0 ? [Math.min(...rates), Math.max(...rates)] : [-10, 10];
  const margin = (highest - lowest) * 0.05;
  const [low, high] = [lowest - margin, highest + margin];
  const reservedBelowZero = countStepsBelowZero(low, high);
  const largerSide = low >= -2 ? high : high <= 2 ? -low : Math.max(-low, Math.abs(high));
  const largerSideSteps = reservedBelowZero <= 2 ? STEPS - reservedBelowZero : reservedBelowZero;
  const step = Math.max(1, Math.ceil((largerSide * 1.15) / largerSideSteps));
  // The smaller side may need more steps than are reserved for it.
  const stepsBelowZero = Math.max(reservedBelowZero, Math.ceil(-lowest / step));
  const stepsAboveZero = Math.max(STEPS - reservedBelowZero, Math.ceil(highest / step));
  return { min: -step * stepsBelowZero, max: step * stepsAboveZero, step };
}

/**
 * Returns the axis for the value of an account. It has five steps, whose size is a multiple of 10,
 * and a sixth if these don't cover all values.
 */
export function worthScale(values: readonly number[]): AxisScale {
  const [low, high] = values.length > 0 ? [Math.min(...values), Math.max(...values)] : [0, 100];
  const margin = (high - low) * 0.1;
  const step = 10 * Math.max(1, Math.ceil((high - low + 2 * margin) / 50));
  // Show no negative marks if no value is negative.
  const min = Math.floor(Math.max(low - margin, Math.min(low, 0)) / step) * step;
  const steps = Math.max(5, Math.ceil((high - min) / step));
  return { min, max: min + steps * step, step };
}
