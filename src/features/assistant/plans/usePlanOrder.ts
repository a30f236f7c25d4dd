import { useQueryClient } from '@tanstack/react-query';
import { useRef, useState } from 'react';
import {
  type Contract,
  changeLeverageAction,
  type FuturesUserConfig,
  reloadConfigs,
  useFuturesConfig,
  useFuturesMoney,
  useFuturesPositions,
  useLatestContract,
} from '@/data/futures/account';
import { type FuturesOrderRequest, useReloadFuturesTrading } from '@/data/futures/orders';
import { MAX_TAP_AGE_MS, type Refusal, startTapStopwatch } from '@/data/sending';
import { changeLeverageOfSide } from '@/lib/assistant';
import { failureMessageOf } from '@/net/http';
import { useText } from '@/texts';
import { useBusy } from '@/ui-kit/hooks/useBusy';
import { UserLeftError } from '@/ui-kit/LoadingOverlay/blockPageWhile';
import { createStillHereCheck } from '@/ui-kit/overlays/createStillHereCheck';
import { showToast } from '@/ui-kit/Toast/showToast';
import { applySettings, hasContractSizesOrNotify, sendFuturesOrder } from '@/views/futures';
import type { OutcomeReporter } from '@/views/sending';
import { type FollowedAdvice, followAdviceOnce } from '../cards/followAdviceOnce';
import { matchesPlanModes } from './applyPlanModes';
import { buildPlanOrder } from './buildPlanOrder';
import { findOrderProblem, INSUFFICIENT_BALANCE_TEXT } from './findOrderProblem';
import type { AdvisedPlan } from './PlanItem';
import { usePlanProblem } from './usePlanProblem';

/** The exchange's code for an insufficient balance. */
const INSUFFICIENT_BALANCE_CODE = '10001';

export interface PlanToOrder extends FollowedAdvice {
  readonly plan: AdvisedPlan;
  readonly contract: Contract;
}

type LeverageOfSides = ReturnType<typeof changeLeverageOfSide>;

/**
 * Returns the leverage that must be set for both sides before the order is sent. In one-way mode
 * they are equal.
 */
const leverageForOrder = ({ leverage, buy }: FuturesOrderRequest, config: FuturesUserConfig) =>
  config.positionModel === 'oneWay'
    ? { long: leverage, short: leverage }
    : changeLeverageOfSide(
        { long: config.nowLevel, short: config.sellNowLevel },
        buy ? 'long' : 'short',
        leverage,
      );

/**
 * Returns the order of a plan, and `confirm`, which sets the leverage and then sends the order. If
 * setting the leverage takes too long, the order waits for another tap.
 */
export function usePlanOrder(planToOrder: PlanToOrder, onDone: () => void) {
  const t = useText();
  const client = useQueryClient();
  const reload = useReloadFuturesTrading();
  const { plan, actionKey, writtenAt } = planToOrder;
  const { symbol } = planToOrder.contract;
  const contract = useLatestContract(planToOrder.contract);
  const { data: config, isError } = useFuturesConfig(contract);
  const positions = useFuturesPositions();
  const money = useFuturesMoney(contract.quote);
  const { isBusy, run } = useBusy();
  const hasSetLeverage = useRef(false);
  const [needsAnotherTap, setNeedsAnotherTap] = useState(false);
  const requestOrProblem = buildPlanOrder(plan, contract);
  const request = 'problemKey' in requestOrProblem ? null : requestOrProblem;
  const requiredLeverage = request && config && leverageForOrder(request, config);
  const accountProblem =
    request && config && findOrderProblem(request, { contract, config, positions, money });
  const problemKey = accountProblem ?? (!config && isError ? 'ai_planModesUnknown' : null);
  const problem =
    usePlanProblem({ plan, symbol, actionKey, writtenAt }) ?? (problemKey && t(problemKey));

  const onRefused = (refusal: Refusal, { showMessage }: OutcomeReporter) => {
    const reason =
      refusal.code === INSUFFICIENT_BALANCE_CODE
        ? t(INSUFFICIENT_BALANCE_TEXT)
        : failureMessageOf(refusal);
    const leverage = request?.leverage ?? '--';
    // The order was refused, but its leverage stays set.
    const leverageNote = hasSetLeverage.current && t('ai_planLeverageNow', { symbol, leverage });
    showMessage([reason, leverageNote].filter(Boolean).join('\n'));
  };

  /**
   * Must run before the order is sent: the exchange requires the order and its contract to have the
   * same leverage.
   */
  async function setLeverage(
    { long, short }: LeverageOfSides,
    config: FuturesUserConfig,
    elapsed: () => number,
  ) {
    if (long === config.nowLevel && short === config.sellNowLevel) return true;
    const isStillHere = createStillHereCheck();
    const isLeverageSet = await applySettings(client, changeLeverageAction(contract, long, short), {
      symbol,
    });
    // The user has left the page. `UserLeftError` makes the app report that the order wasn't sent.
    if (!isStillHere()) throw new UserLeftError();
    if (!isLeverageSet) return false;
    hasSetLeverage.current = true;
    // The phone may have been asleep since the tap, and must not place an order when it wakes up.
    const isLate = elapsed() >= MAX_TAP_AGE_MS;
    setNeedsAnotherTap(isLate);
    return !isLate;
  }

  async function confirm() {
    if (problem || !request) return showToast(problem);
    if (!config || !requiredLeverage) return showToast(t('ai_planModesUnknown'));
    // Checked before the leverage changes, because the order's volume depends on up-to-date
    // contract sizes.
    if (!hasContractSizesOrNotify()) return;
    if (!matchesPlanModes(config, plan.modes)) {
      showToast(t('trade_settingsChangedMeanwhile'));
      return onDone();
    }
    setNeedsAnotherTap(false);
    const elapsed = startTapStopwatch();
    const outcome = await followAdviceOnce(
      { ...planToOrder, symbol },
      (checkBeforeSending) =>
        sendFuturesOrder(`assistant order ${symbol}`, request, { checkBeforeSending, onRefused }),
      () => setLeverage(requiredLeverage, config, elapsed),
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
    requiredLeverage,
    isBusy,
    needsAnotherTap,
    problem,
    confirm: () => void run(confirm),
  };
}
