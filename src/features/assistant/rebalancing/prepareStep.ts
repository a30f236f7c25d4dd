/*
 * Decides whether an advised step can be carried out on the user's open positions, and with which
 * exact values. `matchPosition` runs first and narrows the advice down to one contract and one
 * position; `prepareStep` needs that match, and passes it with the step and the market data to the
 * function for the step's kind. Each stage returns either a value or a translated problem, and the
 * first check that fails decides which problem the user reads. The checks only read their
 * arguments and the server time, so they can be repeated whenever positions, prices or trigger
 * orders change.
 */
import {
  type CompletePosition,
  type Contract,
  type FuturesPosition,
  isCompletePosition,
  sideOf,
} from '@/data/futures/account';
import { type FuturesTriggerOrder, isTargetOf, TriggerKind } from '@/data/futures/orders';
import {
  contractsOfPosition,
  contractsToAdd,
  contractsToReduce,
  hasAdvisedSize,
  isOrderable,
  roundContractPrice,
} from '@/lib/assistant';
import { Decimal, minDecimal } from '@/lib/decimal';
import type { NullableDecimal, Side } from '@/lib/futures';
import { serverNowMs } from '@/net/http';
import { l10nTranslate } from '@/texts';
import { findOrderTargetProblem, findTargetProblem } from '@/views/futures';
import { toAdvisedContract } from '../toAdvisedContract';
import type { AdvisedPosition, AdvisedStep } from './RebalancingPlan';
import type { StepKind } from './steps';

/**
 * Exact values that a step sends. They are used both for the sheet and for the request, so that the
 * user sees what is sent.
 */
export type StepValues =
  | { readonly kind: 'reducePosition'; readonly contracts: Decimal }
  | { readonly kind: 'reduceLeverage'; readonly from: number; readonly to: number }
  | {
      /**
       * Prices are already rounded for the contract, and a target is null if the advice has none.
       */
      readonly kind: 'addPosition';
      readonly contracts: Decimal;
      readonly price: Decimal;
      readonly takeProfit: NullableDecimal;
      readonly stopLoss: NullableDecimal;
    }
  | { readonly kind: 'setStopLoss'; readonly contracts: Decimal; readonly price: Decimal };

/** Open position with the advice for it. */
export interface MatchedPosition {
  readonly advised: AdvisedPosition;
  readonly side: Side;
  readonly contract: Contract;
  /**
   * The position as it is now. Its volume may differ slightly from `contracts`, which is derived
   * from the advice.
   */
  readonly position: CompletePosition;
  /** Number of contracts at the time of the advice. */
  readonly contracts: Decimal;
}

interface Market {
  readonly lastPrice: NullableDecimal;
  /** Undefined until the trigger orders have loaded. */
  readonly triggers: readonly FuturesTriggerOrder[] | undefined;
}

/**
 * Checked value, or the reason why the step can't be sent. `isUnnecessary`: the position already
 * meets the advice, so the step doesn't count as failed.
 */
export type ValueOrProblem<T> =
  | { readonly value: T; readonly problem: null }
  | { readonly value: null; readonly problem: string; readonly isUnnecessary?: true };

const ready = <T>(value: T): ValueOrProblem<T> => ({ value, problem: null });
/**
 * Takes finished text, as the target checks return it, whereas `refused` takes a translation key.
 */
const refusedWithText = (problem: string): ValueOrProblem<never> => ({ value: null, problem });
const refused = (key: string) => refusedWithText(l10nTranslate(key));
/**
 * `value` stays null, so the step isn't sent, and the text still explains why.
 */
const unnecessary = (key: string) => ({ ...refused(key), isUnnecessary: true }) as const;

/**
 * Finds the contract and the open position that the advice is about, or the reason why it can't be
 * followed.
 */
export function matchPosition(
  advised: AdvisedPosition,
  contract: Contract | undefined,
  positions: readonly FuturesPosition[] | undefined,
): ValueOrProblem<MatchedPosition> {
  const { side, contractId } = advised;
  if (!side) return refused('ai_stepWithoutSide');
  // The ID guards against a contract that was looked up by symbol but isn't the one advised. A
  // null ID skips the comparison.
  const isOtherContract = contractId !== null && contractId !== contract?.record.id;
  if (!contract || isOtherContract) return refused('ai_aiTradingPlanSymbolUnavailable');
  if (contract.openTime > serverNowMs()) return refused('ai_contractNotOpen');
  // Positions that haven't loaded must not look like closed ones, so this comes before the search
  // for candidates.
  if (!positions) return refused('ai_positionsUnknown');
  // With an ID, only that position passes. Without one, symbol and side must fit, and the split
  // mode too if the advice gives it.
  const candidates = positions.filter((candidate) => mayBeAdvisedPosition(candidate, advised));
  if (candidates.length === 0) return refused('ai_positionEnded');
  const completePositions = candidates.filter(isCompletePosition);
  // Dropping incomplete candidates silently could make another position look like the only match,
  // so one of them is enough to refuse.
  if (completePositions.length < candidates.length) return refused('trade_detailsMissing');
  // The advice gives no number of contracts, only a value and a price. With 30000 at 60000 and
  // 0.001 per contract, that is 0.5 of the base currency, or 500 contracts.
  const contracts = contractsOfPosition(
    advised.value,
    advised.currentPrice,
    toAdvisedContract(contract),
  );
  if (!contracts) return refused('ai_stepWithoutSize');
  // The second match is read only to detect ambiguity. With two positions of the advised size,
  // picking the first could change the wrong one.
  const [position, another] = completePositions.filter(({ positionVolume }) =>
    hasAdvisedSize(new Decimal(positionVolume), contracts),
  );
  if (!position) return refused('ai_positionDiffers');
  if (another) return refused('ai_positionUnclear');
  return ready({ advised, side, contract, position, contracts });
}

/**
 * Returns whether the advice may be about this position. Advice without a position ID can match
 * several separate positions.
 */
const mayBeAdvisedPosition = (
  position: FuturesPosition,
  { id, symbol, side, splitMode }: AdvisedPosition,
): boolean =>
  position.symbol === symbol &&
  sideOf(position) === side &&
  (id === null ? splitMode === null || position.mergeSplitMode === splitMode : position.id === id);

type Prepare = (
  matched: MatchedPosition,
  step: AdvisedStep,
  market: Market,
) => ValueOrProblem<StepValues>;

const prepareReduction: Prepare = ({ position, contracts: advisedSize }, { fractionToClose }) => {
  // Based on the advised size: half of an advised 500 is 250, even if the position now has 498.
  const contracts = contractsToReduce(advisedSize, fractionToClose);
  if (!isOrderable(contracts)) return refused('ai_stepWithoutSize');
  const closable = new Decimal(position.canCloseVolume ?? position.positionVolume);
  // If slightly fewer contracts can be closed than advised, closes those.
  if (contracts.gt(closable) && !hasAdvisedSize(closable, contracts)) {
    // Reached only if the closable number is clearly too small, such as 100 when 250 should be
    // closed.
    return refused('ai_positionChanged');
  }
  // The smaller number wins, so a full close of an advised 500 sends 498 if only 498 are left.
  return ready({ kind: 'reducePosition', contracts: minDecimal(contracts, closable) });
};

const prepareLeverage: Prepare = ({ position }, { targetLeverage }) => {
  // Refuses a target of zero as well as a missing one.
  if (!targetLeverage) return refused('ai_stepWithoutLeverage');
  // Raising the leverage is never prepared: with 20 in place, a target of 20 or 25 is unnecessary.
  if (targetLeverage >= position.leverageLevel) return unnecessary('ai_leverageLowAlready');
  return ready({ kind: 'reduceLeverage', from: position.leverageLevel, to: targetLeverage });
};

const prepareAddition: Prepare = ({ contract, side }, { addition }, { lastPrice }) => {
  const advisedContract = toAdvisedContract(contract);
  const contracts = contractsToAdd(addition?.size ?? null, advisedContract);
  const price = roundContractPrice(addition?.price ?? null, advisedContract);
  // Stops additions that come to less than one contract, such as 0.0009 with 0.001 per contract.
  if (!isOrderable(contracts)) return refused('ai_aiTradingPlanInvalidSuggestedPosition');
  if (!price) return refused('ai_planWithoutPrice');
  // Refuses the whole addition, so that it can't go out without a target that was advised but
  // couldn't be read.
  if (addition?.isGarbled) return refused('ai_planGarbled');
  const takeProfit = roundContractPrice(addition?.takeProfit ?? null, advisedContract);
  const stopLoss = roundContractPrice(addition?.stopLoss ?? null, advisedContract);
  if (takeProfit || stopLoss) {
    if (!lastPrice) return refused('trade_noPriceYet');
    const targets = { takeProfit: takeProfit?.toString(), stopLoss: stopLoss?.toString() };
    // The targets are checked against the order's own price as well as the last price, because the
    // position is added to at that price.
    const problem = findOrderTargetProblem(
      targets,
      { buys: side === 'long', side, price },
      lastPrice,
    );
    if (problem) return refusedWithText(problem);
  }
  return ready({ kind: 'addPosition', contracts, price, takeProfit, stopLoss });
};

const prepareStopLoss: Prepare = (
  { contract, position, side },
  { stopLoss },
  { lastPrice, triggers },
) => {
  const price = roundContractPrice(stopLoss, toAdvisedContract(contract));
  if (!price) return refused('ai_stepWithoutPrice');
  // Undefined is not the same as an empty list: only a loaded list can show that no stop loss is
  // set.
  if (!triggers) return refused('ai_positionsUnknown');
  // The new stop loss would replace the one that the user has set.
  const hasOwnStopLoss = triggers
    .filter(isTargetOf(position))
    .some(({ triggerType, isBatch }) => triggerType === TriggerKind.stopLoss && !isBatch);
  // Stop losses with `isBatch` set don't count here, so they don't keep the step from being sent.
  if (hasOwnStopLoss) return unnecessary('ai_stopLossThere');
  const target = { kind: 'stopLoss', triggerPrice: price.toString(), price: null } as const;
  const problem = findTargetProblem([target], side, lastPrice, l10nTranslate, 'trade_tpslLatest');
  // The present volume, so that the stop loss covers the whole position even if it differs
  // slightly from the advice.
  const contracts = new Decimal(position.positionVolume);
  return problem ? refusedWithText(problem) : ready({ kind: 'setStopLoss', contracts, price });
};

/**
 * Keyed by every `StepKind`, so the compiler reports a kind that has no function.
 */
const PREPARE: Readonly<Record<StepKind, Prepare>> = {
  reducePosition: prepareReduction,
  reduceLeverage: prepareLeverage,
  addPosition: prepareAddition,
  setStopLoss: prepareStopLoss,
};

export const prepareStep: Prepare = (matched, step, market) =>
  PREPARE[step.kind](matched, step, market);
