import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import {
  type Contract,
  editLeverage,
  type FuturesPosition,
  type FuturesUserConfig,
  reloadConfigs,
  sideOf,
  useFuturesConfig,
  useFuturesPositions,
} from '@/data/futures/account';
import { type FuturesOrderRequest, useReloadFuturesTrading } from '@/data/futures/orders';
import { type Refusal, sinceTap, TOO_LATE_MS } from '@/data/sending';
import { leverageAfter } from '@/lib/assistant';
import { useText } from '@/texts';
import { useBusy } from '@/ui-kit/hooks/useBusy';
import { showToast } from '@/ui-kit/Toast/showToast';
import { applySettings, sendFuturesOrder } from '@/views/futures';
import { markOperated } from '../agreement/markOperated';
import { isActionOpen, markActionUsed, reopenAction } from '../cards/usedActions';
import { isAligned } from './alignModes';
import type { AdvisedPlan } from './PlanItem';
import { planRequest } from './planRequest';
import { usePlanProblem } from './usePlanProblem';

/** One plan at a time, from whichever card. */
const KEY = 'assistant order';
/** The exchange's code for an order that isn't paid for. */
const TOO_LITTLE_MONEY = '10001';

export interface PlanToOrder {
  readonly plan: AdvisedPlan;
  readonly contract: Contract;
  /** Under which it is marked once it is ordered. */
  readonly actionKey: string;
  readonly writtenAt: number | null;
  readonly sessionId: string | null | undefined;
}

/** The leverage of both sides with which an order leaves. In one-way mode they are the same. */
const levelsFor = ({ leverage, buy }: FuturesOrderRequest, config: FuturesUserConfig) =>
  config.positionModel === 'oneWay'
    ? { long: leverage, short: leverage }
    : leverageAfter(
        { long: config.nowLevel, short: config.sellNowLevel },
        buy ? 'long' : 'short',
        leverage,
      );

/** In one-way mode an order against a position closes it before it opens anything. */
function whyAgainst(
  { contractId, buy }: FuturesOrderRequest,
  { positionModel }: FuturesUserConfig,
  positions: readonly FuturesPosition[] | undefined,
): string | null {
  if (positionModel === 'hedge') return null;
  if (!positions) return 'ai_positionsUnknown';
  const isAgainst = positions.some(
    (one) => one.contractId === contractId && (sideOf(one) === 'long') !== buy,
  );
  return isAgainst ? 'ai_planAgainstPosition' : null;
}

/**
 * The order of a plan, and how it is let go: first its leverage is set, then it leaves with the same
 * tap. Where that has become too old it waits for another one.
 */
export function usePlanOrder(planned: PlanToOrder, onDone: () => void) {
  const t = useText();
  const client = useQueryClient();
  const reload = useReloadFuturesTrading();
  const { plan, contract, actionKey, writtenAt, sessionId } = planned;
  const { symbol } = contract;
  const config = useFuturesConfig(contract).data;
  const positions = useFuturesPositions();
  const { isBusy, run } = useBusy();
  const [needsAnotherTap, setNeedsAnotherTap] = useState(false);
  const made = planRequest(plan, contract);
  const request = 'lack' in made ? null : made;
  const levels = request && config && levelsFor(request, config);
  const against = request && config && whyAgainst(request, config, positions);
  const problem = usePlanProblem({ plan, symbol, actionKey, writtenAt }) ?? (against && t(against));

  const onRefused = ({ code, message }: Refusal) =>
    showToast(
      code === TOO_LITTLE_MONEY ? t('ai_aiTradingPlanInsufficientContractBalanceTips') : message,
    );

  async function send(order: FuturesOrderRequest, elapsed: () => number) {
    let isMarked = false;
    const mayLeave = () => {
      if (elapsed() >= TOO_LATE_MS || !isActionOpen(actionKey, writtenAt)) return false;
      markActionUsed(actionKey);
      isMarked = true;
      void markOperated(sessionId, symbol);
      return true;
    };
    const outcome = await sendFuturesOrder(KEY, order, { mayLeave, onRefused });
    if (!outcome) return;
    reload();
    if (outcome.kind === 'placed' || outcome.kind === 'unknown') return onDone();
    // It is certain that nothing has been ordered.
    if (isMarked) reopenAction(actionKey);
    void reloadConfigs(client);
  }

  async function confirm() {
    const elapsed = sinceTap();
    if (problem || !request) return showToast(problem);
    if (!config || !levels) return showToast(t('ai_planModesUnknown'));
    if (!isAligned(config, plan.modes)) {
      showToast(t('trade_settingsChangedMeanwhile'));
      return onDone();
    }
    const { long, short } = levels;
    if (long !== config.nowLevel || short !== config.sellNowLevel) {
      if (!(await applySettings(client, editLeverage(contract, long, short), { symbol }))) return;
    }
    // A phone that has slept since the tap orders nothing on waking.
    if (elapsed() >= TOO_LATE_MS) return setNeedsAnotherTap(true);
    setNeedsAnotherTap(false);
    await send(request, elapsed);
  }

  return {
    request,
    config,
    levels,
    isBusy,
    needsAnotherTap,
    problem,
    confirm: () => void run(confirm),
  };
}
