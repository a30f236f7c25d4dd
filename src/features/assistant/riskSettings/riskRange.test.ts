/*
 * Checks the conversions between risk fractions, slider steps and text, and how a saved preference
 * combines with a mode's own values. Small builders supply complete objects, so that a test names
 * just the fields it depends on.
 */
import { expect, test } from 'vitest';
import { Decimal } from '@/lib/decimal';
import type { RiskMode, RiskPreference } from './riskQueries';
import {
  initialRiskSteps,
  limitsOf,
  riskAtSliderStep,
  riskText,
  selectedModeIndex,
  sliderRangeOf,
} from './riskRange';

const decimal = (value: string) => new Decimal(value);

/**
 * Only mode 1 is a default. The default risk of 0.02 is slider step 200.
 */
const mode = (riskMode: number, changes: Partial<RiskMode> = {}): RiskMode => ({
  riskMode,
  default: riskMode === 1,
  leverageLimit: 20,
  dailyLossThreshold: decimal('0.06'),
  singleRisk: decimal('0.02'),
  singleRiskLow: decimal('0.005'),
  singleRiskHigh: decimal('0.03'),
  ...changes,
});

const saved = (riskMode: number | null, singleRisk: string | null): RiskPreference => ({
  riskMode,
  singleRisk: singleRisk === null ? null : decimal(singleRisk),
  leverageLimit: null,
  dailyLossThreshold: null,
  badHabitMode: 1,
});

// 0.0196 is 1.96 %, just 0.04 away from 2, so the decimal is dropped. 1.94 % is 0.06 away, above
// the threshold of 0.05, and keeps it.
test.each([
  ['0.0196', '2%'],
  ['0.0194', '1.9%'],
  ['0.025', '2.5%'],
  ['0', '0%'],
])('formats the risk %s as %s', (risk, text) => expect(riskText(decimal(risk))).toBe(text));

test('divides a range into steps of 0.01 %', () => {
  expect(sliderRangeOf(mode(1))).toEqual({ low: 50, high: 300 });
  expect(riskText(riskAtSliderStep(50 + 100))).toBe('1.5%');
  const bare = { singleRisk: null, singleRiskLow: null, singleRiskHigh: null };
  expect(sliderRangeOf(mode(1, bare))).toEqual({ low: 0, high: 0 });
});

// The two numbers are the expected index and slider step. A saved risk of 0.2 would be step 2000
// and is cut to 300.
test.each<[string, RiskPreference, number, number]>([
  ['the saved mode and risk', saved(3, '0.025'), 1, 250],
  ['the default mode if none is saved', saved(null, null), 0, 200],
  ['the highest possible risk if the saved one is higher', saved(3, '0.2'), 1, 300],
])('starts with %s', (_, preference, index, risk) => {
  // Mode 3 has index 1, so confusing mode numbers with indexes would fail here.
  const modes = [mode(1), mode(3)];
  const inUse = selectedModeIndex(modes, preference);
  expect(inUse).toBe(index);
  expect(initialRiskSteps(modes[inUse] ?? mode(1), preference)).toBe(risk);
});

test("keeps the saved limits if the mode doesn't define any", () => {
  const before = { ...saved(3, '0.02'), leverageLimit: 10, dailyLossThreshold: decimal('0.04') };
  expect(limitsOf(mode(1), before)).toMatchObject({ leverageLimit: 20, dailyLossThreshold: 0.06 });
  const bare = mode(1, { leverageLimit: null, dailyLossThreshold: null });
  expect(limitsOf(bare, before)).toMatchObject({ leverageLimit: 10, dailyLossThreshold: 0.04 });
});
