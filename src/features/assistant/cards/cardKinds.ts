/*
 * Links each analysis to the reader that parses its content and the component that shows the
 * parsed value.
 */
import type { Analysis } from '../analyses';
import { HealthCard } from '../health/HealthCard';
import { readHealthReport } from '../health/HealthReport';
import { PlanCards } from '../plans/PlanCards';
import { readPlanItems } from '../plans/PlanItem';
import { RebalancingCard } from '../rebalancing/RebalancingCard';
import { readRebalancingPlan } from '../rebalancing/RebalancingPlan';
import { readBadHabits } from './habits/BadHabits';
import { HabitCard } from './habits/HabitCard';
import type { CardKind } from './ResultCard';

// biome-ignore lint/suspicious/noExplicitAny: each view receives only what its own `read` returns
type AnyKind = CardKind<any>;

/**
 * The compiler demands an entry for every `Analysis`, but because of `any` it doesn't check that
 * `read` and `View` fit together. Change the two as a pair.
 */
export const cardKinds: Readonly<Record<Analysis, AnyKind>> = {
  ACCOUNT_HEALTH_SCAN: { read: readHealthReport, View: HealthCard },
  RECOMMENDED_TRADING_PLAN_GENERATION: { read: readPlanItems, View: PlanCards },
  REBALANCING_ALGORITHM: { read: readRebalancingPlan, View: RebalancingCard },
  BAD_HABIT_ANALYSIS: { read: readBadHabits, View: HabitCard },
};
