import type { MarginMode, PositionSplitMode } from '@/data/futures/account';
import {
  hasUnreadableValue,
  readAmount,
  readCount,
  readDecimal,
  readFraction,
  readSide,
  readWholePercent,
} from '@/lib/assistant';
import type { NullableDecimal, Side } from '@/lib/futures';
import { anything, isRecord, type Reader, record, textOrEmpty } from '@/lib/read';
import { type Json, joinSteps, positionIdIn } from './joinSteps';
import { STEP_KINDS, STEPS, type StepKind } from './steps';

/**
 * Step that the assistant advises for a position. Fields that don't belong to its kind are null.
 */
export interface AdvisedStep {
  readonly kind: StepKind;
  /** Empty if only the position contains it. */
  readonly symbol: string;
  readonly description: string;
  /** Fraction of the position to close. */
  readonly part: NullableDecimal;
  readonly releasedRisk: number | null;
  readonly currentLeverage: number | null;
  readonly targetLeverage: number | null;
  readonly addition: Addition | null;
  readonly stopLoss: NullableDecimal;
}

interface Addition {
  /** In coins. */
  readonly size: NullableDecimal;
  readonly price: NullableDecimal;
  readonly stopLoss: NullableDecimal;
  readonly takeProfit: NullableDecimal;
  readonly rValue: NullableDecimal;
  /** In percent of the account. */
  readonly weight: NullableDecimal;
  /** Whether the exchange has sent a figure for the order that can't be read. */
  readonly isGarbled: boolean;
}

export interface AdvisedPosition {
  readonly symbol: string;
  readonly id: string | null;
  readonly contractId: number | null;
  readonly leverage: number | null;
  readonly side: Side | null;
  readonly marginMode: MarginMode;
  /** Null if the advice doesn't contain it. */
  readonly splitMode: PositionSplitMode | null;
  readonly value: NullableDecimal;
  readonly currentPrice: NullableDecimal;
  readonly profit: NullableDecimal;
  /** Value and profit as texts from the assistant; empty if it has sent none. */
  readonly valueText: string;
  readonly profitText: string;
  /** Risk after all steps were carried out, in percent. */
  readonly riskAfter: number | null;
  /** Fraction of the account. */
  readonly weight: NullableDecimal;
  readonly steps: readonly AdvisedStep[];
  /** Also true if all steps are of kinds that this app version doesn't know. */
  readonly hasSteps: boolean;
}

export interface RebalancingPlan {
  readonly positions: readonly AdvisedPosition[];
  /** Whether the user has chosen only one kind of step. */
  readonly isPart: boolean;
  /** The exchange's response, for its additional texts (see `adviceTextsFor`). */
  readonly written: Json;
}

const ORDERED = { volume: readAmount, entry: readAmount, sl: readAmount, tp1: readAmount } as const;

const readAdditionFields = record({
  ...ORDERED,
  r_value: readAmount,
  suggested_position_pct: readAmount,
});

function readAddition(value: Json): Addition {
  const sent = readAdditionFields(value);
  return {
    size: sent.volume,
    price: sent.entry,
    stopLoss: sent.sl,
    takeProfit: sent.tp1,
    rValue: sent.r_value,
    weight: sent.suggested_position_pct,
    isGarbled: hasUnreadableValue(value, ORDERED),
  };
}

const readStepFields = record({
  type: textOrEmpty,
  symbol: textOrEmpty,
  description: textOrEmpty,
  reduce_pct: readFraction,
  release_risk_pct: readWholePercent,
  current_leverage: readCount,
  target_leverage: readCount,
  trade_plan: anything,
  stop_loss_price: readAmount,
});

/** Leaves out kinds of steps that this app version doesn't know. */
function readSteps(steps: readonly Json[]): AdvisedStep[] {
  return steps.flatMap((step) => {
    const sent = readStepFields(step);
    const kind = STEP_KINDS.find((one) => STEPS[one].type === sent.type);
    if (!kind) return [];
    return {
      kind,
      symbol: sent.symbol.toUpperCase(),
      description: sent.description,
      part: sent.reduce_pct,
      releasedRisk: sent.release_risk_pct,
      currentLeverage: sent.current_leverage,
      targetLeverage: sent.target_leverage,
      addition: isRecord(sent.trade_plan) ? readAddition(sent.trade_plan) : null,
      stopLoss: sent.stop_loss_price,
    };
  });
}

const readPositionFields = record({
  symbol: textOrEmpty,
  contractId: readCount,
  leverage: readCount,
  leverage_text: textOrEmpty,
  side: readSide,
  positionType: readCount,
  mergeSplitMode: readCount,
  mode_text: textOrEmpty,
  position_value: readAmount,
  current_amount_text: textOrEmpty,
  current_price: readAmount,
  unRealizedAmount: readDecimal,
  un_realized_amount: readDecimal,
  un_realized_amount_text: textOrEmpty,
  risk_after: readWholePercent,
  concentration_pct: readDecimal,
});

const CROSS = 1;
const MERGED = 1;

/**
 * The word for "merged" takes precedence over the code. The word for "separate" counts only if
 * there is no code.
 */
function splitModeOf(words: string, code: number | null): PositionSplitMode | null {
  if (words.includes('合仓')) return 'merged';
  if (code !== null) return code === MERGED ? 'merged' : 'separate';
  return words.includes('分仓') ? 'separate' : null;
}

function readPosition(position: Json, steps: readonly Json[]): AdvisedPosition {
  const sent = readPositionFields(position);
  return {
    symbol: sent.symbol.toUpperCase(),
    id: positionIdIn(position),
    contractId: sent.contractId,
    leverage: sent.leverage ?? readCount(sent.leverage_text.replace(/x$/i, '')),
    side: sent.side,
    marginMode: sent.positionType === CROSS ? 'cross' : 'isolated',
    splitMode: splitModeOf(sent.mode_text, sent.mergeSplitMode),
    value: sent.position_value,
    currentPrice: sent.current_price,
    profit: sent.unRealizedAmount ?? sent.un_realized_amount,
    valueText: sent.current_amount_text,
    profitText: sent.un_realized_amount_text,
    riskAfter: sent.risk_after,
    weight: sent.concentration_pct,
    steps: readSteps(steps),
    hasSteps: steps.length > 0,
  };
}

export const readRebalancingPlan: Reader<RebalancingPlan> = (value) => {
  const written = isRecord(value) ? value : {};
  const positions = joinSteps(written).map(({ position, steps }) => readPosition(position, steps));
  return { positions, isPart: false, written };
};

/** Returns the part of a plan that consists of one kind of step. */
export const planOfKind = ({ positions }: RebalancingPlan, kind: StepKind): RebalancingPlan => ({
  positions: positions
    .map((position) => ({
      ...position,
      steps: position.steps.filter((step) => step.kind === kind),
    }))
    .filter(({ steps }) => steps.length > 0),
  isPart: true,
  written: {},
});
