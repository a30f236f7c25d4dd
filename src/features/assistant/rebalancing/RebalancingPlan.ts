import type { MarginMode, PositionSplitMode } from '@/data/futures/account';
import {
  isGarbled,
  readAmount,
  readCount,
  readFigure,
  readPart,
  readSide,
  readWhole,
} from '@/lib/assistant';
import type { Figure, Side } from '@/lib/futures';
import { anything, isRecord, type Reader, record, textOrEmpty } from '@/lib/read';
import { type Json, joinSteps, positionIdIn } from './joinSteps';
import { STEP_KINDS, STEPS, type StepKind } from './steps';

/** What the assistant advises for a position. Only what belongs to its kind is there. */
export interface Step {
  readonly kind: StepKind;
  /** Empty where only its position names it. */
  readonly symbol: string;
  readonly description: string;
  /** To reduce: a part of the position. */
  readonly part: Figure;
  readonly releasedRisk: number | null;
  readonly currentLeverage: number | null;
  readonly targetLeverage: number | null;
  readonly addition: Addition | null;
  readonly stopLoss: Figure;
}

interface Addition {
  /** In coins. */
  readonly size: Figure;
  readonly price: Figure;
  readonly stopLoss: Figure;
  readonly takeProfit: Figure;
  readonly rValue: Figure;
  /** In percent of the account. */
  readonly weight: Figure;
  /** Something that belongs to its order can't be read. */
  readonly isGarbled: boolean;
}

export interface AdvisedPosition {
  readonly symbol: string;
  readonly id: string | null;
  readonly contractId: number | null;
  readonly leverage: number | null;
  readonly side: Side | null;
  readonly marginMode: MarginMode;
  /** Null where the advice doesn't say it. */
  readonly splitMode: PositionSplitMode | null;
  readonly value: Figure;
  readonly currentPrice: Figure;
  readonly profit: Figure;
  /** Both as the assistant has written them; empty where it hasn't. */
  readonly valueText: string;
  readonly profitText: string;
  /** In percent, with the steps carried out. */
  readonly riskAfter: number | null;
  /** A part of the account. */
  readonly weight: Figure;
  readonly steps: readonly Step[];
  /** Also of kinds that this version of the app doesn't know. */
  readonly hasSteps: boolean;
}

export interface RebalancingPlan {
  readonly positions: readonly AdvisedPosition[];
  /** The user has chosen one kind of step. */
  readonly isPart: boolean;
  /** Lists that the exchange has written out besides, by their names. */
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
    isGarbled: isGarbled(value, ORDERED),
  };
}

const readStepFields = record({
  type: textOrEmpty,
  symbol: textOrEmpty,
  description: textOrEmpty,
  reduce_pct: readPart,
  release_risk_pct: readWhole,
  current_leverage: readCount,
  target_leverage: readCount,
  trade_plan: anything,
  stop_loss_price: readAmount,
});

/** Kinds that this version of the app doesn't know are left out. */
function readSteps(steps: readonly Json[]): Step[] {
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
  unRealizedAmount: readFigure,
  un_realized_amount: readFigure,
  un_realized_amount_text: textOrEmpty,
  risk_after: readWhole,
  concentration_pct: readFigure,
});

const CROSS = 1;
const MERGED = 1;

/** "Merged" in words counts before the code, "separate" only without one. */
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

/** What is left of a plan that is carried out for one kind of step only. */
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
