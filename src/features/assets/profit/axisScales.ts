import type { AxisScale } from '@/ui-kit/LineChart/axisScale';

const STEPS = 6;

/** How many of the six steps lie below nought, by the share of the losses in the whole reach. */
function stepsBelow(low: number, high: number): number {
  if (low >= -2) return 1;
  if (high <= 2) return 5;
  const share = -low / (Math.abs(low) + Math.abs(high));
  return [0.25, 0.375, 0.625, 0.75].filter((bound) => share >= bound).length + 1;
}

/** For rates in percent: nought is always one of its marks. */
export function rateScale(rates: readonly number[]): AxisScale {
  const [lowest, highest] = rates.length > 0 ? [Math.min(...rates), Math.max(...rates)] : [-10, 10];
  const room = (highest - lowest) * 0.05;
  const [low, high] = [lowest - room, highest + room];
  const below = stepsBelow(low, high);
  const reach = low >= -2 ? high : high <= 2 ? -low : Math.max(-low, Math.abs(high));
  const parts = below <= 2 ? STEPS - below : below;
  const step = Math.max(1, Math.ceil((reach * 1.15) / parts));
  // Small losses may need more than the one step that is left to them.
  const steps = Math.max(below, Math.ceil(-lowest / step));
  return { min: -step * steps, max: step * (STEPS - below), step };
}

/** For what an account is worth: five steps of tens, and one more where they don't reach. */
export function worthScale(values: readonly number[]): AxisScale {
  const [low, high] = values.length > 0 ? [Math.min(...values), Math.max(...values)] : [0, 100];
  const room = (high - low) * 0.1;
  const step = 10 * Math.max(1, Math.ceil((high - low + 2 * room) / 50));
  // What has never been below nought has no marks there.
  const min = Math.floor(Math.max(low - room, Math.min(low, 0)) / step) * step;
  const steps = Math.max(5, Math.ceil((high - min) / step));
  return { min, max: min + steps * step, step };
}
