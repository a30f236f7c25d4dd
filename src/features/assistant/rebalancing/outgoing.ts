import type { Contract, FuturesPosition } from '@/data/futures/account';
import { type FuturesTriggerOrder, isTargetOf, TriggerKind } from '@/data/futures/orders';
import {
  addedContracts,
  contractPrice,
  heldContracts,
  isOrderable,
  reducedContracts,
} from '@/lib/assistant';
import type { Decimal } from '@/lib/decimal';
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
      readonly takeProfit: Figure;
      readonly stopLoss: Figure;
    }
  | { readonly kind: 'setStopLoss'; readonly contracts: Decimal; readonly price: Decimal };

/** A position as it is now, beside what the assistant says of it. */
export interface Held {
  readonly advised: AdvisedPosition;
  readonly side: Side;
  readonly contract: Contract;
  readonly open: FuturesPosition;
}

export interface Market {
  readonly lastPrice: Figure;
  /** Undefined while they aren't known. */
  readonly triggers: readonly FuturesTriggerOrder[] | undefined;
}

/** A step that can't go out has the reason in its place. */
export type Checked<T> =
  | { readonly value: T; readonly problem: null }
  | { readonly value: null; readonly problem: string };

const ready = <T>(value: T): Checked<T> => ({ value, problem: null });
const lacking = (problem: string): Checked<never> => ({ value: null, problem });
const refused = (key: string) => lacking(l10nTranslate(key));

/** Finds what the advice speaks of among the contracts and open positions of this moment. */
export function findHeld(
  advised: AdvisedPosition,
  contract: Contract | undefined,
  positions: readonly FuturesPosition[] | undefined,
): Checked<Held> {
  const { side, id, contractId, symbol } = advised;
  if (!side) return refused('ai_stepWithoutSide');
  const isOther = contractId !== null && contractId !== contract?.record.id;
  if (!contract || isOther) return refused('ai_aiTradingPlanSymbolUnavailable');
  if (contract.openTime > serverNowMs()) return refused('ai_contractNotOpen');
  if (!positions) return refused('ai_positionsUnknown');
  const open = positions.find(
    (one) =>
      one.symbol === symbol &&
      one.orderSide === (side === 'long' ? 'BUY' : 'SELL') &&
      (id === null || one.id === String(id)),
  );
  return open ? ready({ advised, side, contract, open }) : refused('ai_positionEnded');
}

type Prepare = (held: Held, step: Step, market: Market) => Checked<Outgoing>;

const contractsOf = ({ advised, contract }: Held): Figure =>
  heldContracts(advised.value, advised.currentPrice, advisedContract(contract));

const reducePosition: Prepare = (held, { part }) => {
  const contracts = reducedContracts(contractsOf(held), part);
  if (!isOrderable(contracts)) return refused('ai_stepWithoutSize');
  const { canCloseVolume, positionVolume } = held.open;
  if (contracts.gt(canCloseVolume ?? positionVolume)) return refused('ai_positionChanged');
  return ready({ kind: 'reducePosition', contracts });
};

const reduceLeverage: Prepare = ({ open }, { targetLeverage }) => {
  if (!targetLeverage) return refused('ai_stepWithoutLeverage');
  if (targetLeverage >= open.leverageLevel) return refused('ai_leverageLowAlready');
  return ready({ kind: 'reduceLeverage', from: open.leverageLevel, to: targetLeverage });
};

const addPosition: Prepare = ({ contract, side }, { addition }, { lastPrice }) => {
  const advised = advisedContract(contract);
  const contracts = addedContracts(addition?.size ?? null, advised);
  const price = contractPrice(addition?.price ?? null, advised);
  if (!isOrderable(contracts)) return refused('ai_aiTradingPlanInvalidSuggestedPosition');
  if (!price) return refused('ai_planWithoutPrice');
  const takeProfit = contractPrice(addition?.takeProfit ?? null, advised);
  const stopLoss = contractPrice(addition?.stopLoss ?? null, advised);
  if (takeProfit || stopLoss) {
    if (!lastPrice) return refused('trade_noPriceYet');
    const targets = { takeProfit: takeProfit?.toString(), stopLoss: stopLoss?.toString() };
    const problem = whyTargetsRefused(targets, { buys: side === 'long', side, price }, lastPrice);
    if (problem) return lacking(problem);
  }
  return ready({ kind: 'addPosition', contracts, price, takeProfit, stopLoss });
};

const setStopLoss: Prepare = (held, { stopLoss }, { lastPrice, triggers }) => {
  const { contract, open, side } = held;
  const contracts = contractsOf(held);
  const price = contractPrice(stopLoss, advisedContract(contract));
  if (!isOrderable(contracts)) return refused('ai_stepWithoutSize');
  if (!price) return refused('ai_stepWithoutPrice');
  if (!triggers) return refused('ai_positionsUnknown');
  // It would take the place of what the user has set.
  const isThere = triggers
    .filter(isTargetOf(open))
    .some(({ triggerType, isBatch }) => triggerType === TriggerKind.stopLoss && !isBatch);
  if (isThere) return refused('ai_stopLossThere');
  const target = { kind: 'stopLoss', triggerPrice: price.toString(), price: null } as const;
  const problem = whyRefused([target], side, lastPrice, l10nTranslate, 'trade_tpslLatest');
  return problem ? lacking(problem) : ready({ kind: 'setStopLoss', contracts, price });
};

const PREPARE: Readonly<Record<StepKind, Prepare>> = {
  reducePosition,
  reduceLeverage,
  addPosition,
  setStopLoss,
};

export const prepareStep: Prepare = (held, step, market) => PREPARE[step.kind](held, step, market);
