import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useRef } from 'react';
import { positionList, reloadConfigs } from '@/data/futures/account';
import { useReloadFuturesTrading } from '@/data/futures/orders';
import { isUnopposedOrTell } from '@/data/sending';
import { type DateRange, SECOND } from '@/lib/dates';
import { errorText, log } from '@/platform/log';
import { useText } from '@/texts';
import { watchPlace } from '@/ui-kit/overlays/watchPlace';
import { sizesOrTell } from '@/views/futures';
import { sendAndTell, type Telling, tellInTurn } from '@/views/sending';
import { followOnce } from '../cards/followOnce';
import type { ResultCard } from '../cards/ResultCard';
import { isPanelInFront } from '../panel/panelInFront';
import { fetchLevels, levelsQuery, sameLevels } from './levels';
import { type Failure, failuresIn, readAnswer, unseen } from './outcome';
import { outcomeText } from './outcomeTexts';
import { findHeld } from './outgoing';
import { findRebalancing, seenSteps, tracesOf } from './rebalancing.lookUp';
import { type LevelsByContract, rebalancingBody, type SentStep } from './request';
import { doneText, showOutcome } from './showOutcome';

const KEY = 'rebalancing';
const FRESH_MS = 15 * SECOND;

interface Execution {
  readonly card: ResultCard;
  readonly actionKey: string;
  readonly steps: readonly SentStep[];
  /** What was chosen with them, and can't leave. */
  readonly notSent: readonly Failure[];
  /** Whether the steps are all that was advised. */
  readonly isAll: boolean;
  /** Makes room for what is told. */
  readonly onClose: () => void;
}

const leveredContracts = (steps: readonly SentStep[]): readonly number[] => [
  ...new Set(
    steps.flatMap(({ held, outgoing }) =>
      outgoing.kind === 'reduceLeverage' ? held.contract.record.id : [],
    ),
  ),
];

/** Sends all steps of a plan at once, a single time: `const { execute } = useExecution(…)`. */
export function useExecution(execution: Execution) {
  const { card, actionKey, steps, notSent, isAll, onClose } = execution;
  const t = useText();
  const client = useQueryClient();
  const reload = useReloadFuturesTrading();
  const contractIds = leveredContracts(steps);
  const lookedAt = useRef(Number.NEGATIVE_INFINITY);
  const { data: levels, failureCount, refetch } = useQuery(levelsQuery(contractIds));

  /** Why the steps can't leave as they have been shown, or null. */
  async function findChange(known: LevelsByContract): Promise<string | null> {
    const [positions, levels] = await Promise.all([
      positionList.loadOrThrow(),
      fetchLevels(contractIds),
    ]);
    // The one that was shown: advice without an id might fit another one by now.
    const found = steps.map(({ held: { advised, contract, open } }) =>
      findHeld({ ...advised, id: open.id }, contract, positions),
    );
    const changed = found.find(({ problem }) => problem);
    if (changed) return changed.problem;
    return sameLevels(known, levels) ? null : t('trade_settingsChangedMeanwhile');
  }

  /** Other devices trade too, and what this one knows of it may be late. */
  async function findObjection(known: LevelsByContract): Promise<string | null> {
    // On a slow line the answer comes too late for its tap, and in time for the next one.
    if (Date.now() - lookedAt.current < FRESH_MS) return null;
    const change = await findChange(known).catch((error) => {
      log.warning(`positions or leverage unknown: ${errorText(error)}`);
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

  async function execute(known: LevelsByContract) {
    // At the tap itself: those that arrive a moment later aren't the ones that were reckoned with.
    if (!sizesOrTell()) return;
    const traces = tracesOf(steps, known);
    let seen: readonly boolean[] = [];
    const isHere = watchPlace();
    const chosen = steps.length + notSent.length;
    async function tellOutcome(unfinished: readonly Failure[], say?: Telling['say']) {
      const failures = [...unfinished, ...notSent];
      if (say && failures.length === 0 && !isHere()) return say(doneText(isAll), 'success');
      const show = () => {
        onClose();
        return showOutcome(failures, { chosen, isAll });
      };
      await tellInTurn(show, { isHere: isHere(), isNear: isPanelInFront });
    }
    const symbols = [...new Set(steps.map(({ held }) => held.contract.symbol))];
    const find = {
      ...findRebalancing({ steps: traces, shown: { symbols, notSent } }),
      async find(time: DateRange) {
        seen = await seenSteps(traces, time);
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
            instead: (answer) => outcomeText([...failuresIn(answer, steps), ...notSent], chosen),
          },
          // What is there is told with what isn't, in one place.
          {
            onPlaced: ({ data }, { say }) => tellOutcome(data ? failuresIn(data, steps) : [], say),
            onUnknown: () => tellOutcome(unseen(steps, seen)),
          },
        ),
      () => isUnopposedOrTell(findObjection(known)),
    );
    if (!outcome) return;
    reload();
    void reloadConfigs(client);
  }

  return {
    /** Undefined until the leverage is known that has to stay. */
    execute: levels && (() => execute(levels)),
    isLeverageMissing: !levels && failureCount > 0,
  };
}
