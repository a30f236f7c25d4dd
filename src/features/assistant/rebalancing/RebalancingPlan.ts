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
import { type JsonObject, joinSteps, positionIdIn } from './joinSteps';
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
  readonly fractionToClose: NullableDecimal;
  /** How much lower the risk is after the step, in percent. */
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
  readonly response: JsonObject;
}

const ORDER_FIELDS = {
  volume: readAmount,
  entry: readAmount,
  sl: readAmount,
  tp1: readAmount,
} as const;

const readAdditionFields = record({
  ...ORDER_FIELDS,
  r_value: readAmount,
  suggested_position_pct: readAmount,
});

function readAddition(value: JsonObject): Addition {
  const fields = readAdditionFields(value);
  return {
    size: fields.volume,
    price: fields.entry,
    stopLoss: fields.sl,
    takeProfit: fields.tp1,
    rValue: fields.r_value,
    weight: fields.suggested_position_pct,
    isGarbled: hasUnreadableValue(value, ORDER_FIELDS),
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
function readSteps(steps: readonly JsonObject[]): AdvisedStep[] {
  return steps.flatMap((step) => {
    const fields = readStepFields(step);
    const kind = STEP_KINDS.find((stepKind) => STEPS[stepKind].type === fields.type);
    if (!kind) return [];
    return {
      kind,
      symbol: fields.symbol.toUpperCase(),
      description: fields.description,
      fractionToClose: fields.reduce_pct,
      releasedRisk: fields.release_risk_pct,
      currentLeverage: fields.current_leverage,
      targetLeverage: fields.target_leverage,
      addition: isRecord(fields.trade_plan) ? readAddition(fields.trade_plan) : null,
      stopLoss: fields.stop_loss_price,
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
function splitModeOf(modeText: string, code: number | null): PositionSplitMode | null {
  if (modeText.includes('合仓')) return 'merged';
  if (code !== null) return code === MERGED ? 'merged' : 'separate';
  return modeText.includes('分仓') ? 'separate' : null;
}

function readPosition(position: JsonObject, steps: readonly JsonObject[]): AdvisedPosition {
  const fields = readPositionFields(position);
  return {
    symbol: fields.symbol.toUpperCase(),
    id: positionIdIn(position),
    contractId: fields.contractId,
    leverage: fields.leverage ?? readCount(fields.leverage_text.replace(/x$/i, '')),
    side: fields.side,
    marginMode: fields.positionType === CROSS ? 'cross' : 'isolated',
    splitMode: splitModeOf(fields.mode_text, fields.mergeSplitMode),
    value: fields.position_value,
    currentPrice: fields.current_price,
    profit: fields.unRealizedAmount ?? fields.un_realized_amount,
    valueText: fields.current_amount_text,
    profitText: fields.un_realized_amount_text,
    riskAfter: fields.risk_after,
    weight: fields.concentration_pct,
    steps: readSteps(steps),
    hasSteps: steps.length > 0,
  };
}

export const readRebalancingPlan: Reader<RebalancingPlan> = (value) => {
  const response = isRecord(value) ? value : {};
  const positions = joinSteps(response).map(({ position, steps }) => readPosition(position, steps));
  return { positions, isPart: false, response };
};

/** Returns a plan that contains only the steps of one kind. */
export const planOfKind = ({ positions }: RebalancingPlan, kind: StepKind): RebalancingPlan => ({
  positions: positions
    .map((position) => ({
      ...position,
      steps: position.steps.filter((step) => step.kind === kind),
    }))
    .filter(({ steps }) => steps.length > 0),
  isPart: true,
  response: {},
});
