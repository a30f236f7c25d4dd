import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useRef } from 'react';
import { positionList, reloadConfigs } from '@/data/futures/account';
import { useReloadFuturesTrading } from '@/data/futures/orders';
import { showObjection } from '@/data/sending';
import { type DateRange, SECOND } from '@/lib/dates';
import { describeError, log } from '@/platform/log';
import { useText } from '@/texts';
import { createStillHereCheck } from '@/ui-kit/overlays/createStillHereCheck';
import { hasContractSizesOrNotify } from '@/views/futures';
import { type OutcomeReporter, queueOutcomeDialog, sendAndShowOutcome } from '@/views/sending';
import { followAdviceOnce } from '../cards/followAdviceOnce';
import type { ResultCard } from '../cards/ResultCard';
import { isPanelInFront } from '../panel/panelInFront';
import { type Failure, failuresIn, readRebalancingResponse, unconfirmedSteps } from './failedSteps';
import { fetchLeverage, isSameLeverage, leverageQuery } from './levels';
import { outcomeText } from './outcomeTexts';
import { matchPosition } from './outgoing';
import { findExecutedSteps, rebalancingLookUp, tracesOf } from './rebalancing.lookUp';
import { type LeverageByContract, rebalancingBody, type SendableStep } from './request';
import { doneText, showOutcome } from './showOutcome';

const KEY = 'rebalancing';
const FRESH_MS = 15 * SECOND;

interface Execution {
  readonly card: ResultCard;
  readonly actionKey: string;
  readonly steps: readonly SendableStep[];
  /** Steps that the user has chosen as well, but that can't be sent. */
  readonly notSent: readonly Failure[];
  /** Whether `steps` are all that the assistant has advised. */
  readonly isAll: boolean;
  /** Closes the sheet before the outcome is displayed. */
  readonly onClose: () => void;
}

const leveredContracts = (steps: readonly SendableStep[]): readonly number[] => [
  ...new Set(
    steps.flatMap(({ held, outgoing }) =>
      outgoing.kind === 'reduceLeverage' ? held.contract.record.id : [],
    ),
  ),
];

/**
 * Returns `execute`, which sends all steps of a plan in one request. Each plan can be sent only
 * once.
 */
export function useExecution(execution: Execution) {
  const { card, actionKey, steps, notSent, isAll, onClose } = execution;
  const t = useText();
  const client = useQueryClient();
  const reload = useReloadFuturesTrading();
  const contractIds = leveredContracts(steps);
  const lookedAt = useRef(Number.NEGATIVE_INFINITY);
  const { data: levels, failureCount, refetch } = useQuery(leverageQuery(contractIds));

  /** Returns why the steps can no longer be sent as displayed, or null. */
  async function findChange(known: LeverageByContract): Promise<string | null> {
    const [positions, levels] = await Promise.all([
      positionList.loadOrThrow(),
      fetchLeverage(contractIds),
    ]);
    // Searches by the id of the displayed position. Advice without an id might match another one by
    // now.
    const found = steps.map(({ held: { advised, contract, open } }) =>
      matchPosition({ ...advised, id: open.id }, contract, positions),
    );
    const changed = found.find(({ problem }) => problem);
    if (changed) return changed.problem;
    return isSameLeverage(known, levels) ? null : t('trade_settingsChangedMeanwhile');
  }

  /**
   * Checks the account again before the steps are sent: another device may have changed it, and
   * this one may not know yet.
   */
  async function findObjection(known: LeverageByContract): Promise<string | null> {
    // On a slow connection, the check may finish too late for its tap. Its result then counts for
    // the next tap.
    if (Date.now() - lookedAt.current < FRESH_MS) return null;
    const change = await findChange(known).catch((error) => {
      log.warning(`Checking the positions and leverage failed: ${describeError(error)}`);
      return t('common_loadError');
    });
    if (!change) {
      lookedAt.current = Date.now();
      return null;
    }
    void positionList.reload();
    void refetch();
    return change;
  }

  async function execute(known: LeverageByContract) {
    // Checked at the tap, because the steps were calculated with the present contract sizes, not
    // with those that load afterwards.
    if (!hasContractSizesOrNotify()) return;
    const traces = tracesOf(steps, known);
    let seen: readonly boolean[] = [];
    const isHere = createStillHereCheck();
    const chosen = steps.length + notSent.length;
    async function tellOutcome(unfinished: readonly Failure[], say?: OutcomeReporter['say']) {
      const failures = [...unfinished, ...notSent];
      if (say && failures.length === 0 && !isHere()) return say(doneText(isAll), 'success');
      const show = () => {
        onClose();
        return showOutcome(failures, { chosen, isAll });
      };
      await queueOutcomeDialog(show, { isHere: isHere(), isNear: isPanelInFront });
    }
    const symbols = [...new Set(steps.map(({ held }) => held.contract.symbol))];
    const find = {
      ...rebalancingLookUp({ steps: traces, shown: { symbols, notSent } }),
      async find(time: DateRange) {
        seen = await findExecutedSteps(traces, time);
        return seen.every(Boolean);
      },
    };
    const outcome = await followAdviceOnce(
      { ...card, actionKey },
      (checkBeforeSending) =>
        sendAndShowOutcome(
          {
            key: KEY,
            path: '/futures/api/order/ai_rebalance_execute',
            body: rebalancingBody(steps, known),
            read: readRebalancingResponse,
            find,
            checkBeforeSending,
            instead: (answer) => outcomeText([...failuresIn(answer, steps), ...notSent], chosen),
          },
          // Shows the successful and the failed steps together, instead of the usual messages.
          {
            onPlaced: ({ data }, { say }) => tellOutcome(data ? failuresIn(data, steps) : [], say),
            onUnknown: () => tellOutcome(unconfirmedSteps(steps, seen)),
          },
        ),
      () => showObjection(findObjection(known)),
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
    execute: levels && (() => execute(levels)),
    isLeverageMissing: !levels && failureCount > 0,
  };
}
