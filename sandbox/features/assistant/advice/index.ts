import { deskOf } from '../../futures/Desk';
import type { Adviser, Analysis } from '../Advice';
import { findHabits } from '../habits';

const countPositions: Adviser = ({ exchange, account }) => {
  const { length } = deskOf(exchange, account).positions;
  return {
    reply: { en: `You hold ${length} positions.`, zh: `您当前持有 ${length} 个仓位。` },
    card: { positions: [] },
  };
};

/** What each analysis comes to. */
export const advisers: Readonly<Record<Analysis, Adviser>> = {
  ACCOUNT_HEALTH_SCAN: countPositions,
  RECOMMENDED_TRADING_PLAN_GENERATION: countPositions,
  REBALANCING_ALGORITHM: countPositions,
  BAD_HABIT_ANALYSIS: findHabits,
};
