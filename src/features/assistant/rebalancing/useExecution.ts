import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { reloadConfigs } from '@/data/futures/account';
import { useReloadFuturesTrading } from '@/data/futures/orders';
import { sinceTap, TOO_LATE_MS } from '@/data/sending';
import { serverNowMs } from '@/net/http';
import { errorText, log } from '@/platform/log';
import { useText } from '@/texts';
import { useBusy } from '@/ui-kit/hooks/useBusy';
import { showToast } from '@/ui-kit/Toast/showToast';
import { sendAndTell } from '@/views/sending';
import { markOperated } from '../agreement/markOperated';
import type { ResultCard } from '../cards/ResultCard';
import { isActionOpen, markActionUsed, reopenAction } from '../cards/usedActions';
import { fetchLevels } from './levels';
import { type Failure, failuresIn, readAnswer, unseen } from './outcome';
import { findRebalancing, seenSteps, tracesOf } from './rebalancing.lookUp';
import { type LevelsByContract, rebalancingBody, type SentStep } from './request';

const KEY = 'rebalancing';
/** The clocks of the device and the exchange may differ by so much. */
const CLOCK_DIFFERENCE_MS = 3000;

interface Execution {
  readonly card: ResultCard;
  readonly actionKey: string;
  /** It has left; what hasn't been done is told in a sheet of its own. */
  readonly onOutcome: (failures: readonly Failure[]) => void;
}

/** Sends all steps of a plan at once, a single time: `const { execute, isBusy } = useExecution(…)`. */
export function useExecution({ card, actionKey, onOutcome }: Execution) {
  const t = useText();
  const client = useQueryClient();
  const reload = useReloadFuturesTrading();
  const { isBusy, run } = useBusy();
  const [needsAnotherTap, setNeedsAnotherTap] = useState(false);
  const { writtenAt, sessionId } = card;

  async function send(steps: readonly SentStep[], levels: LevelsByContract, elapsed: () => number) {
    const traces = tracesOf(steps, levels);
    const since = serverNowMs() - CLOCK_DIFFERENCE_MS;
    let isMarked = false;
    const mayLeave = async () => {
      if (elapsed() >= TOO_LATE_MS || !isActionOpen(actionKey, writtenAt)) return false;
      markActionUsed(actionKey);
      isMarked = true;
      void markOperated(sessionId);
      return true;
    };
    const action = {
      key: KEY,
      path: '/futures/api/order/ai_rebalance_execute',
      body: rebalancingBody(steps, levels),
      read: readAnswer,
      find: findRebalancing({ steps: traces }),
      mayLeave,
    };
    // What is there is told with what isn't, in one place.
    const outcome = await sendAndTell(action, { onUnknown: () => {} });
    if (!outcome) return;
    reload();
    void reloadConfigs(client);
    if (outcome.kind === 'placed') {
      return onOutcome(outcome.data ? failuresIn(outcome.data, steps) : []);
    }
    if (outcome.kind === 'unknown') {
      const seen = await seenSteps(traces, since).catch(() => []);
      return onOutcome(unseen(steps, seen));
    }
    // It is certain that nothing has been done.
    if (isMarked) reopenAction(actionKey);
  }

  async function execute(steps: readonly SentStep[]) {
    const elapsed = sinceTap();
    const levered = steps.filter(({ outgoing }) => outgoing.kind === 'reduceLeverage');
    const ids = [...new Set(levered.map(({ held }) => held.contract.record.id))];
    const levels = await fetchLevels(ids).catch((error) => {
      log.warning(`leverage unknown: ${errorText(error)}`);
    });
    if (!levels) return showToast(t('ai_leverageUnknown'));
    // A phone that has slept since the tap sends nothing on waking.
    if (elapsed() >= TOO_LATE_MS) return setNeedsAnotherTap(true);
    setNeedsAnotherTap(false);
    await send(steps, levels, elapsed);
  }

  return {
    isBusy,
    needsAnotherTap,
    execute: (steps: readonly SentStep[]) => void run(() => execute(steps)),
  };
}
