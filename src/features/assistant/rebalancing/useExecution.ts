import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useRef } from 'react';
import { positionList, reloadConfigs } from '@/data/futures/account';
import { useReloadFuturesTrading } from '@/data/futures/orders';
import { passesCheckOrNotify } from '@/data/sending';
import { type DateRange, SECOND } from '@/lib/dates';
import { describeError, log } from '@/platform/log';
import { useText } from '@/texts';
import { createStillHereCheck } from '@/ui-kit/overlays/createStillHereCheck';
import { hasContractSizesOrNotify } from '@/views/futures';
import { type OutcomeReporter, queueOutcomeDialog, sendAndShowOutcome } from '@/views/sending';
import { followAdviceOnce } from '../cards/followAdviceOnce';
import type { ResultCard } from '../cards/ResultCard';
import { isPanelInFront } from '../panel/panelInFront';
import {
  type FailedStep,
  failedStepsIn,
  readRebalancingResponse,
  unconfirmedSteps,
} from './failedSteps';
import { fetchLeverage, isSameLeverage, leverageQuery } from './leverageQuery';
import { outcomeText } from './outcomeTexts';
import { matchPosition } from './prepareStep';
import { findExecutedSteps, rebalancingLookUp, stepLookUpsOf } from './rebalancing.lookUp';
import { type LeverageByContract, rebalancingBody, type SendableStep } from './rebalancingBody';
import { doneText, showOutcome } from './showOutcome';

const KEY = 'rebalancing';
const CHECK_VALID_MS = 15 * SECOND;

interface Execution {
  readonly card: ResultCard;
  readonly actionKey: string;
  readonly steps: readonly SendableStep[];
  /** Steps that the user has chosen as well, but that can't be sent. */
  readonly notSent: readonly FailedStep[];
  /** Whether `steps` are all that the assistant has advised. */
  readonly isWholePlan: boolean;
  /** Closes the sheet before the outcome is displayed. */
  readonly onClose: () => void;
}

const contractsWithNewLeverage = (steps: readonly SendableStep[]): readonly number[] => [
  ...new Set(
    steps.flatMap(({ matched, values }) =>
      values.kind === 'reduceLeverage' ? matched.contract.record.id : [],
    ),
  ),
];

/**
 * Returns `execute`, which sends all steps of a plan in one request. Each plan can be sent only
 * once.
 */
export function useExecution(execution: Execution) {
  const { card, actionKey, steps, notSent, isWholePlan, onClose } = execution;
  const t = useText();
  const client = useQueryClient();
  const reload = useReloadFuturesTrading();
  const contractIds = contractsWithNewLeverage(steps);
  const checkedAt = useRef(Number.NEGATIVE_INFINITY);
  const { data: leverage, failureCount, refetch } = useQuery(leverageQuery(contractIds));

  /** Returns why the steps can no longer be sent as displayed, or null. */
  async function findChange(displayedLeverage: LeverageByContract): Promise<string | null> {
    const [positions, leverage] = await Promise.all([
      positionList.loadOrThrow(),
      fetchLeverage(contractIds),
    ]);
    // Searches by the ID of the displayed position. Advice without an ID might match another
    // position by now.
    const matches = steps.map(({ matched: { advised, contract, position } }) =>
      matchPosition({ ...advised, id: position.id }, contract, positions),
    );
    const mismatch = matches.find(({ problem }) => problem);
    if (mismatch) return mismatch.problem;
    return isSameLeverage(displayedLeverage, leverage) ? null : t('trade_settingsChangedMeanwhile');
  }

  /**
   * Checks the account again before the steps are sent: another device may have changed it, and
   * this one may not know yet.
   */
  async function findProblem(displayedLeverage: LeverageByContract): Promise<string | null> {
    // On a slow connection, the check may finish too late to send the steps with the same tap. If
    // the user taps again soon, its result is still valid.
    if (Date.now() - checkedAt.current < CHECK_VALID_MS) return null;
    const change = await findChange(displayedLeverage).catch((error) => {
      log.warning(`Checking the positions and leverage failed: ${describeError(error)}`);
      return t('common_loadError');
    });
    if (!change) {
      checkedAt.current = Date.now();
      return null;
    }
    void positionList.reload();
    void refetch();
    return change;
  }

  async function execute(displayedLeverage: LeverageByContract) {
    // Checked at the tap, because the steps were calculated with the present contract sizes, not
    // with those that load afterwards.
    if (!hasContractSizesOrNotify()) return;
    const stepLookUps = stepLookUpsOf(steps, displayedLeverage);
    let executedSteps: readonly boolean[] = [];
    const isStillHere = createStillHereCheck();
    const stepCount = steps.length + notSent.length;
    async function reportOutcome(
      failedSteps: readonly FailedStep[],
      showMessage?: OutcomeReporter['showMessage'],
    ) {
      const failures = [...failedSteps, ...notSent];
      if (showMessage && failures.length === 0 && !isStillHere())
        return showMessage(doneText(isWholePlan), 'success');
      const show = () => {
        onClose();
        return showOutcome(failures, { stepCount, isWholePlan });
      };
      await queueOutcomeDialog(show, { isStillHere: isStillHere(), isInFront: isPanelInFront });
    }
    const symbols = [...new Set(steps.map(({ matched }) => matched.contract.symbol))];
    const lookUp = {
      ...rebalancingLookUp({ steps: stepLookUps, shown: { symbols, notSent } }),
      async find(time: DateRange) {
        executedSteps = await findExecutedSteps(stepLookUps, time);
        return executedSteps.every(Boolean);
      },
    };
    const outcome = await followAdviceOnce(
      { ...card, actionKey },
      (checkBeforeSending) =>
        sendAndShowOutcome(
          {
            key: KEY,
            path: '/futures/api/order/ai_rebalance_execute',
            body: rebalancingBody(steps, displayedLeverage),
            read: readRebalancingResponse,
            lookUp,
            checkBeforeSending,
            deviationText: (response) =>
              outcomeText([...failedStepsIn(response, steps), ...notSent], stepCount),
          },
          // Shows the successful and the failed steps together, instead of the usual messages.
          {
            onPlaced: ({ data }, { showMessage }) =>
              reportOutcome(data ? failedStepsIn(data, steps) : [], showMessage),
            onUnknown: () => reportOutcome(unconfirmedSteps(steps, executedSteps)),
          },
        ),
      () => passesCheckOrNotify(findProblem(displayedLeverage)),
    );
    if (!outcome) return;
    reload();
    void reloadConfigs(client);
  }

  return {
    /**
     * Undefined until the present leverage has loaded, as the request must repeat the leverage that
     * doesn't change.
     */
    execute: leverage && (() => execute(leverage)),
    isLeverageMissing: !leverage && failureCount > 0,
  };
}
