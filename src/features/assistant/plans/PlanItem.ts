import type { MarginMode, PositionMode, PositionSplitMode } from '@/data/futures/account';
import { readCount, readTradePlan, readWholePercent, type TradePlan } from '@/lib/assistant';
import { anything, flagOrFalse, orElse, type Reader, record, textOrEmpty } from '@/lib/read';

/** Futures settings that the account needs for a plan. */
export interface PlanModes {
  readonly marginMode: MarginMode;
  readonly splitMode: PositionSplitMode;
  /** Null if the plan works in both modes. */
  readonly positionMode: PositionMode | null;
}

export interface AdvisedPlan extends TradePlan {
  readonly modes: PlanModes;
}

export interface PlanItem {
  readonly symbol: string;
  readonly score: number | null;
  readonly isRecommended: boolean;
  readonly reason: string;
  /** Markdown. */
  readonly analysis: string;
  readonly plan: AdvisedPlan | null;
}

const readModeFields = record({
  positionModel: readCount,
  position_model: readCount,
  marginModel: readCount,
  margin_model: readCount,
  mergeSplitFlag: readCount,
  merge_split_flag: readCount,
});

const ISOLATED = 2;
const SEPARATE = 2;
const ONE_WAY = 1;

/**
 * If the exchange sends `positionModel`, it determines both modes: 1 is one-way and cross, 2 is
 * hedge and isolated. `marginModel` is then ignored.
 */
const readModes: Reader<PlanModes> = (value) => {
  const fields = readModeFields(value);
  const positionModel = fields.positionModel ?? fields.position_model;
  const marginModel = positionModel ?? fields.marginModel ?? fields.margin_model;
  const splitFlag = fields.mergeSplitFlag ?? fields.merge_split_flag;
  return {
    marginMode: marginModel === ISOLATED ? 'isolated' : 'cross',
    splitMode: splitFlag === SEPARATE ? 'separate' : 'merged',
    positionMode: positionModel === null ? null : positionModel === ONE_WAY ? 'oneWay' : 'hedge',
  };
};

const readPlan: Reader<AdvisedPlan> = (value) => ({
  ...readTradePlan(value),
  modes: readModes(value),
});

const readItemFields = record({
  symbol: textOrEmpty,
  trade_score: readWholePercent,
  is_recommended: flagOrFalse,
  reason: textOrEmpty,
  analysis_logic: textOrEmpty,
  trade_plan: orElse(readPlan, null),
});

const readItem: Reader<PlanItem> = (value) => {
  const fields = readItemFields(value);
  return {
    symbol: fields.symbol.toUpperCase(),
    score: fields.trade_score,
    isRecommended: fields.is_recommended,
    reason: fields.reason,
    analysis: fields.analysis_logic,
    plan: fields.trade_plan,
  };
};

const readLists = record({ items: anything, plans: anything, positions: anything });

/** The exchange has used several names for the list. A single plan is sent without a list. */
export const readPlanItems: Reader<readonly PlanItem[]> = (value) => {
  const { items, plans, positions } = readLists(value);
  const lists = [items, plans, positions].filter(Array.isArray);
  const list = lists.find(({ length }) => length > 0) ?? lists[0] ?? [value];
  // Leave out invalid plans.
  return list.flatMap((entry) => orElse((item) => [readItem(item)], [])(entry));
};
