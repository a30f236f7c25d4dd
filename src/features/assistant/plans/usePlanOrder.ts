import { useQueryClient } from '@tanstack/react-query';
import { useRef, useState } from 'react';
import {
  type Contract,
  editLeverage,
  type FuturesUserConfig,
  reloadConfigs,
  useFuturesConfig,
  useFuturesMoney,
  useFuturesPositions,
  usePresentContract,
} from '@/data/futures/account';
import { type FuturesOrderRequest, useReloadFuturesTrading } from '@/data/futures/orders';
import { type Refusal, sinceTap, TAP_COUNTS_MS } from '@/data/sending';
import { leverageAfter } from '@/lib/assistant';
import { reasonOf } from '@/net/http';
import { useText } from '@/texts';
import { useBusy } from '@/ui-kit/hooks/useBusy';
import { HasGone } from '@/ui-kit/LoadingOverlay/whileLoading';
import { watchPlace } from '@/ui-kit/overlays/watchPlace';
import { showToast } from '@/ui-kit/Toast/showToast';
import { applySettings, sendFuturesOrder, sizesOrTell } from '@/views/futures';
import type { Telling } from '@/views/sending';
import { type Followed, followOnce } from '../cards/followOnce';
import { accountObstacle, TOO_POOR } from './accountObstacle';
import { isAligned } from './alignModes';
import type { AdvisedPlan } from './PlanItem';
import { planRequest } from './planRequest';
import { usePlanProblem } from './usePlanProblem';

/** The exchange's code for an order that isn't paid for. */
const TOO_LITTLE_MONEY = '10001';

export interface PlanToOrder extends Followed {
  readonly plan: AdvisedPlan;
  readonly contract: Contract;
}

type Levels = ReturnType<typeof leverageAfter>;

/** The leverage of both sides with which an order leaves. In one-way mode they are the same. */
const levelsFor = ({ leverage, buy }: FuturesOrderRequest, config: FuturesUserConfig) =>
  config.positionModel === 'oneWay'
    ? { long: leverage, short: leverage }
    : leverageAfter(
        { long: config.nowLevel, short: config.sellNowLevel },
        buy ? 'long' : 'short',
        leverage,
      );

/**
 * The order of a plan, and how it is let go: its leverage is set, and it leaves with the same tap. Where
 * that has become too old it waits for another one.
 */
export function usePlanOrder(planned: PlanToOrder, onDone: () => void) {
  const t = useText();
  const client = useQueryClient();
  const reload = useReloadFuturesTrading();
  const { plan, actionKey, writtenAt } = planned;
  const { symbol } = planned.contract;
  const contract = usePresentContract(planned.contract);
  const { data: config, isError } = useFuturesConfig(contract);
  const positions = useFuturesPositions();
  const money = useFuturesMoney(contract.quote);
  const { isBusy, run } = useBusy();
  const hasSetLeverage = useRef(false);
  const [needsAnotherTap, setNeedsAnotherTap] = useState(false);
  const made = planRequest(plan, contract);
  const request = 'lack' in made ? null : made;
  const levels = request && config && levelsFor(request, config);
  const inAccount =
    request && config && accountObstacle(request, { contract, config, positions, money });
  const obstacle = inAccount ?? (!config && isError ? 'ai_planModesUnknown' : null);
  const problem =
    usePlanProblem({ plan, symbol, actionKey, writtenAt }) ?? (obstacle && t(obstacle));

  const onRefused = (refusal: Refusal, { say }: Telling) => {
    const reason = refusal.code === TOO_LITTLE_MONEY ? t(TOO_POOR) : reasonOf(refusal);
    const leverage = request?.leverage ?? '--';
    // Nothing came of the order, but of what was changed for it.
    const held = hasSetLeverage.current && t('ai_planLeverageNow', { symbol, leverage });
    say([reason, held].filter(Boolean).join('\n'));
  };

  /** Comes first: an order can't leave with another leverage than its contract has. */
  async function setLeverage(
    { long, short }: Levels,
    config: FuturesUserConfig,
    elapsed: () => number,
  ) {
    if (long === config.nowLevel && short === config.sellNowLevel) return true;
    const isHere = watchPlace();
    const holds = await applySettings(client, editLeverage(contract, long, short), { symbol });
    // Of the order that he had agreed to he hears, too.
    if (!isHere()) throw new HasGone();
    if (!holds) return false;
    hasSetLeverage.current = true;
    // A phone that has slept since the tap orders nothing on waking.
    const isLate = elapsed() >= TAP_COUNTS_MS;
    setNeedsAnotherTap(isLate);
    return !isLate;
  }

  async function confirm() {
    if (problem || !request) return showToast(problem);
    if (!config || !levels) return showToast(t('ai_planModesUnknown'));
    // Before the leverage is set: the order that follows was worked out by the sizes of now.
    if (!sizesOrTell()) return;
    if (!isAligned(config, plan.modes)) {
      showToast(t('trade_settingsChangedMeanwhile'));
      return onDone();
    }
    setNeedsAnotherTap(false);
    const elapsed = sinceTap();
    const outcome = await followOnce(
      { ...planned, symbol },
      (mayLeave) => sendFuturesOrder(`assistant order ${symbol}`, request, { mayLeave, onRefused }),
      () => setLeverage(levels, config, elapsed),
    );
    if (!outcome) return;
    reload();
    if (outcome.kind === 'placed' || outcome.kind === 'unknown') return onDone();
    void reloadConfigs(client);
  }

  return {
    contract,
    request,
    config,
    levels,
    isBusy,
    needsAnotherTap,
    problem,
    confirm: () => void run(confirm),
  };
}
