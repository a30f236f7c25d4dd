import { useQuery, useQueryClient } from '@tanstack/react-query';
import { reloadConfigs } from '@/data/futures/account';
import { useReloadFuturesTrading } from '@/data/futures/orders';
import { errorText, log } from '@/platform/log';
import { useText } from '@/texts';
import { showToast } from '@/ui-kit/Toast/showToast';
import { sendAndTell } from '@/views/sending';
import { followOnce } from '../cards/followOnce';
import type { ResultCard } from '../cards/ResultCard';
import { fetchLevels, levelsQuery, sameLevels } from './levels';
import { type Failure, failuresIn, readAnswer, unseen } from './outcome';
import { findRebalancing, seenSteps, tracesOf } from './rebalancing.lookUp';
import { type LevelsByContract, rebalancingBody, type SentStep } from './request';

const KEY = 'rebalancing';

interface Execution {
  readonly card: ResultCard;
  readonly actionKey: string;
  readonly steps: readonly SentStep[];
  /** Tells what hasn't been done, in a sheet of its own; ends when that has been read. */
  readonly onOutcome: (failures: readonly Failure[]) => Promise<unknown>;
}

const leveredContracts = (steps: readonly SentStep[]): readonly number[] => [
  ...new Set(
    steps.flatMap(({ held, outgoing }) =>
      outgoing.kind === 'reduceLeverage' ? held.contract.record.id : [],
    ),
  ),
];

/** Sends all steps of a plan at once, a single time: `const { execute } = useExecution(…)`. */
export function useExecution({ card, actionKey, steps, onOutcome }: Execution) {
  const t = useText();
  const client = useQueryClient();
  const reload = useReloadFuturesTrading();
  const contractIds = leveredContracts(steps);
  const { data: levels, failureCount, refetch } = useQuery(levelsQuery(contractIds));

  /** The other side of a contract keeps what it has, so that must be what it is now. */
  async function hold(known: LevelsByContract): Promise<boolean> {
    const now = await fetchLevels(contractIds).catch((error) => {
      log.warning(`leverage unknown: ${errorText(error)}`);
    });
    if (now && sameLevels(known, now)) return true;
    showToast(t(now ? 'trade_settingsChangedMeanwhile' : 'ai_leverageUnknown'));
    void refetch();
    return false;
  }

  async function execute(known: LevelsByContract) {
    const traces = tracesOf(steps, known);
    let seen: readonly boolean[] = [];
    const find = {
      ...findRebalancing({ steps: traces }),
      async find(since: number) {
        seen = await seenSteps(traces, since);
        return seen.every(Boolean);
      },
    };
    const outcome = await followOnce(
      { ...card, actionKey },
      (mayLeave) =>
        sendAndTell(
          {
            key: KEY,
            path: '/futures/api/order/ai_rebalance_execute',
            body: rebalancingBody(steps, known),
            read: readAnswer,
            find,
            mayLeave,
          },
          // What is there is told with what isn't, in one place.
          { onUnknown: () => onOutcome(unseen(steps, seen)) },
        ),
      () => hold(known),
    );
    if (!outcome) return;
    reload();
    void reloadConfigs(client);
    if (outcome.kind === 'placed') {
      void onOutcome(outcome.data ? failuresIn(outcome.data, steps) : []);
    }
  }

  return {
    /** Undefined until the leverage is known that has to stay. */
    execute: levels && (() => execute(levels)),
    isLeverageMissing: !levels && failureCount > 0,
  };
}
