/*
 * Turns one step of the advice into the exact contracts, prices or leverage to send, or into a
 * translated reason why it can't go out. The advice is first matched with exactly one open
 * position by `findHeld`; the resulting `Held`, the step and the market data then go to
 * `prepareStep`, which picks the function for the step's kind. Results come back as `Checked`, so
 * a caller has to look at `value` or `problem` before going on. Nothing is sent or stored here.
 */
import {
  type Contract,
  type FuturesPosition,
  isWholePosition,
  sideOf,
  type WholePosition,
} from '@/data/futures/account';
import { type FuturesTriggerOrder, isTargetOf, TriggerKind } from '@/data/futures/orders';
import {
  addedContracts,
  contractPrice,
  heldContracts,
  isAsAdvised,
  isOrderable,
  reducedContracts,
} from '@/lib/assistant';
import { Decimal, minDecimal } from '@/lib/decimal';
import type { Figure, Side } from '@/lib/futures';
import { serverNowMs } from '@/net/http';
import { l10nTranslate } from '@/texts';
import { whyRefused, whyTargetsRefused } from '@/views/futures';
import { advisedContract } from '../advisedContract';
import type { AdvisedPosition, Step } from './RebalancingPlan';
import type { StepKind } from './steps';

/** What one step sends, to the last digit: it is shown and sent from here. */
export type Outgoing =
  | { readonly kind: 'reducePosition'; readonly contracts: Decimal }
  | { readonly kind: 'reduceLeverage'; readonly from: number; readonly to: number }
  | {
      readonly kind: 'addPosition';
      readonly contracts: Decimal;
      readonly price: Decimal;
      /**
       * Null if the advice names no such target; the addition then goes out without it.
       */
      readonly takeProfit: Figure;
      readonly stopLoss: Figure;
    }
  | { readonly kind: 'setStopLoss'; readonly contracts: Decimal; readonly price: Decimal };

/** A position as it is now, beside what the assistant says of it. */
export interface Held {
  readonly advised: AdvisedPosition;
  readonly side: Side;
  readonly contract: Contract;
  readonly open: WholePosition;
  /** As many as the advice takes it to have. */
  readonly contracts: Decimal;
}

interface Market {
  readonly lastPrice: Figure;
  /** Undefined while they aren't known. */
  readonly triggers: readonly FuturesTriggerOrder[] | undefined;
}

/** A step that can't go out has the reason in its place. `isSo`: what it would bring about holds already. */
export type Checked<T> =
  | { readonly value: T; readonly problem: null }
  | { readonly value: null; readonly problem: string; readonly isSo?: true };

const ready = <T>(value: T): Checked<T> => ({ value, problem: null });
const lacking = (problem: string): Checked<never> => ({ value: null, problem });
const refused = (key: string) => lacking(l10nTranslate(key));
/**
 * Keeps `value` null, so a caller that only looks at `value` doesn't send the step; the flag
 * merely tells it apart from a real refusal.
 */
const isSo = (key: string) => ({ ...refused(key), isSo: true }) as const;

/** Finds what the advice speaks of among the contracts and open positions of this moment. */
export function findHeld(
  advised: AdvisedPosition,
  contract: Contract | undefined,
  positions: readonly FuturesPosition[] | undefined,
): Checked<Held> {
  const { side, contractId } = advised;
  if (!side) return refused('ai_stepWithoutSide');
  // Advice without a contract ID accepts the contract passed in. With an ID, the two must agree:
  // advice for contract 7 is refused if the contract's ID is 1.
  const isOther = contractId !== null && contractId !== contract?.record.id;
  if (!contract || isOther) return refused('ai_aiTradingPlanSymbolUnavailable');
  if (contract.openTime > serverNowMs()) return refused('ai_contractNotOpen');
  // Undefined means that the positions aren't known. An empty list passes here and is reported as
  // an ended position below.
  if (!positions) return refused('ai_positionsUnknown');
  const meant = positions.filter((one) => mayBeMeant(one, advised));
  if (meant.length === 0) return refused('ai_positionEnded');
  const whole = meant.filter(isWholePosition);
  // A single candidate with missing details refuses the step, because that one might be the
  // position that is meant.
  if (whole.length < meant.length) return refused('trade_detailsMissing');
  const contracts = heldContracts(advised.value, advised.currentPrice, advisedContract(contract));
  if (!contracts) return refused('ai_stepWithoutSize');
  // Taking two matches is enough to tell none, one and several apart. Size decides even when the
  // ID fits, so a position that has changed too much since the advice is refused.
  const [open, another] = whole.filter(({ positionVolume }) =>
    isAsAdvised(new Decimal(positionVolume), contracts),
  );
  if (!open) return refused('ai_positionDiffers');
  if (another) return refused('ai_positionUnclear');
  return ready({ advised, side, contract, open, contracts });
}

/** Advice without an id can fit several positions that are held apart. */
const mayBeMeant = (
  position: FuturesPosition,
  { id, symbol, side, splitMode }: AdvisedPosition,
): boolean =>
  position.symbol === symbol &&
  sideOf(position) === side &&
  (id === null ? splitMode === null || position.mergeSplitMode === splitMode : position.id === id);

type Prepare = (held: Held, step: Step, market: Market) => Checked<Outgoing>;

const reducePosition: Prepare = ({ open, contracts: held }, { part }) => {
  // The part is taken of the advised size, not of the present one.
  const contracts = reducedContracts(held, part);
  if (!isOrderable(contracts)) return refused('ai_stepWithoutSize');
  // Falls back to the full volume only if no closable volume is given; a closable volume of zero
  // stays zero.
  const closable = new Decimal(open.canCloseVolume ?? open.positionVolume);
  // A few contracts less than the advice knows of are no reason to close none.
  if (contracts.gt(closable) && !isAsAdvised(closable, contracts)) {
    return refused('ai_positionChanged');
  }
  // Never more than can be closed: if 500 are wanted and 498 are closable and close enough, 498 go
  // out.
  return ready({ kind: 'reducePosition', contracts: minDecimal(contracts, closable) });
};

const reduceLeverage: Prepare = ({ open }, { targetLeverage }) => {
  if (!targetLeverage) return refused('ai_stepWithoutLeverage');
  // An equal leverage counts as reached too, so this step can only lower it: a target of 20 at a
  // leverage of 20 sends nothing.
  if (targetLeverage >= open.leverageLevel) return isSo('ai_leverageLowAlready');
  return ready({ kind: 'reduceLeverage', from: open.leverageLevel, to: targetLeverage });
};

const addPosition: Prepare = ({ contract, side }, { addition }, { lastPrice }) => {
  const advised = advisedContract(contract);
  const contracts = addedContracts(addition?.size ?? null, advised);
  const price = contractPrice(addition?.price ?? null, advised);
  if (!isOrderable(contracts)) return refused('ai_aiTradingPlanInvalidSuggestedPosition');
  if (!price) return refused('ai_planWithoutPrice');
  // Size and price are checked first, so their more specific reasons win over this one.
  if (addition?.isGarbled) return refused('ai_planGarbled');
  const takeProfit = contractPrice(addition?.takeProfit ?? null, advised);
  const stopLoss = contractPrice(addition?.stopLoss ?? null, advised);
  if (takeProfit || stopLoss) {
    // Only targets need the last price; an addition without them goes on while it is unknown.
    if (!lastPrice) return refused('trade_noPriceYet');
    const targets = { takeProfit: takeProfit?.toString(), stopLoss: stopLoss?.toString() };
    const problem = whyTargetsRefused(targets, { buys: side === 'long', side, price }, lastPrice);
    if (problem) return lacking(problem);
  }
  return ready({ kind: 'addPosition', contracts, price, takeProfit, stopLoss });
};

const setStopLoss: Prepare = ({ contract, open, side }, { stopLoss }, { lastPrice, triggers }) => {
  const price = contractPrice(stopLoss, advisedContract(contract));
  if (!price) return refused('ai_stepWithoutPrice');
  // Without the trigger orders, a stop loss that the user has set can't be ruled out.
  if (!triggers) return refused('ai_positionsUnknown');
  // It would take the place of what the user has set.
  const isThere = triggers
    .filter(isTargetOf(open))
    .some(({ triggerType, isBatch }) => triggerType === TriggerKind.stopLoss && !isBatch);
  // Comes before the price check, so an existing stop loss gives `isSo` even if the advised price
  // would be refused.
  if (isThere) return isSo('ai_stopLossThere');
  const target = { kind: 'stopLoss', triggerPrice: price.toString(), price: null } as const;
  const problem = whyRefused([target], side, lastPrice, l10nTranslate, 'trade_tpslLatest');
  // Covers the position as it is now, not the size in the advice.
  const contracts = new Decimal(open.positionVolume);
  return problem ? lacking(problem) : ready({ kind: 'setStopLoss', contracts, price });
};

/**
 * The type demands an entry for each `StepKind`, so a new kind without a function doesn't compile.
 */
const PREPARE: Readonly<Record<StepKind, Prepare>> = {
  reducePosition,
  reduceLeverage,
  addPosition,
  setStopLoss,
};

export const prepareStep: Prepare = (held, step, market) => PREPARE[step.kind](held, step, market);
