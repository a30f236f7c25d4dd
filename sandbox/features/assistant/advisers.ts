import type { Adviser, Analysis } from './Adviser';
import { findHabits } from './habits';
import { scanAccount } from './health/scanAccount';
import { advisePlans } from './plans/advisePlans';
import { adviseRebalancing } from './rebalancing/adviseRebalancing';

export const advisers: Readonly<Record<Analysis, Adviser>> = {
  ACCOUNT_HEALTH_SCAN: scanAccount,
  RECOMMENDED_TRADING_PLAN_GENERATION: advisePlans,
  REBALANCING_ALGORITHM: adviseRebalancing,
  BAD_HABIT_ANALYSIS: findHabits,
};
