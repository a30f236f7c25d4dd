import { changeLeverageAction, positionList } from '@/data/futures/account';
import { OrderTypeCode, placeFuturesOrderAction, setTargetsAction } from '@/data/futures/orders';
import { comparedText, defineLookUp, type LookUp, restoreLookUp, titleWith } from '@/data/sending';
import type { DateRange } from '@/lib/dates';
import { dispatchDeepLink } from '@/navigation';
import { l10nTranslate } from '@/texts';
import type { Failure } from './failedSteps';
import { outcomeText } from './outcomeTexts';
import {
  type LeverageByContract,
  leverageAfterSteps,
  leverageOfStep,
  type SendableStep,
} from './request';

/**
 * Identifies one step in the exchange's records, in the same way as if the user had made the change
 * manually.
 */
interface Trace {
  readonly kind: string;
  readonly wanted: unknown;
}

interface OwnLeverage {
  readonly positionId: string;
  readonly symbol: string;
  readonly level: number;
}

/**
 * Each separate position has its own leverage, so that of the contract doesn't show whether the
 * step was carried out.
 */
const findOwnLeverage = defineLookUp('positionLeverage', {
  title: ({ symbol, level }: OwnLeverage) =>
    `${l10nTranslate('trade_leverage')} ${symbol} ${level}X`,
  async find({ positionId, level }) {
    const position = (await positionList.loadOrThrow()).find(({ id }) => id === positionId);
    return position?.leverageLevel === level;
  },
});

const traceOf = ({ kind, wanted }: LookUp): Trace => ({ kind, wanted });

/** Returns how to find each step afterwards: by its order, its stop loss, or the new leverage. */
export function tracesOf(
  steps: readonly SendableStep[],
  now: LeverageByContract,
): readonly Trace[] {
  const after = leverageAfterSteps(steps, now);
  return steps.map(({ held, outgoing }) => {
    const { contract, open, side } = held;
    const contractId = contract.record.id;
    if (outgoing.kind === 'reduceLeverage' && open.mergeSplitMode === 'separate') {
      const { id: positionId, symbol } = open;
      return traceOf(findOwnLeverage({ positionId, symbol, level: outgoing.to }));
    }
    if (outgoing.kind === 'reduceLeverage') {
      const { long, short } = leverageOfStep(held, outgoing.to, after) ?? { long: 0, short: 0 };
      return traceOf(changeLeverageAction(contract, long, short).action.find);
    }
    if (outgoing.kind === 'setStopLoss') {
      const price = outgoing.price.toString();
      const shared = { kind: 'stopLoss', basis: 'latest', isForPart: false } as const;
      const volume = outgoing.contracts.toString();
      return traceOf(
        setTargetsAction(open, [{ ...shared, triggerPrice: price, price, volume }]).find,
      );
    }
    const opens = outgoing.kind === 'addPosition';
    const order = placeFuturesOrderAction({
      contractId,
      marginMode: open.positionType,
      leverage: open.leverageLevel,
      open: opens,
      buy: (side === 'long') === opens,
      type: opens ? OrderTypeCode.goodTillCancelled : OrderTypeCode.market,
      price: opens ? outgoing.price.toString() : null,
      volume: outgoing.contracts.toString(),
    });
    return traceOf(order.find);
  });
}

/**
 * Returns which steps were carried out according to the exchange's records. Throws if the records
 * can't be loaded.
 */
export async function findExecutedSteps(
  traces: readonly Trace[],
  time: DateRange,
): Promise<boolean[]> {
  const before = new Map<string, number>();
  const found = await Promise.all(
    traces.map(async ({ kind, wanted }) => (await restoreLookUp(kind, wanted))?.find?.(time)),
  );
  return found.map((seen, place) => {
    if (!Array.isArray(seen)) return seen === true;
    // Two identical steps need two records.
    const mark = comparedText(traces[place]);
    const taken = before.get(mark) ?? 0;
    before.set(mark, taken + 1);
    return seen.length > taken;
  });
}

interface Wanted {
  readonly steps: readonly Trace[];
  /** For the messages to the user: the symbols, and the chosen steps that weren't sent. */
  readonly shown?: { readonly symbols: readonly string[]; readonly notSent: readonly Failure[] };
}

export const rebalancingLookUp = defineLookUp('rebalancing', {
  title: ({ shown }: Wanted) =>
    titleWith(l10nTranslate('ai_aiRebalancePlanTitle'), ...(shown?.symbols ?? [])),
  placed({ steps, shown }) {
    const { notSent = [] } = shown ?? {};
    return outcomeText(notSent, steps.length + notSent.length) ?? l10nTranslate('sending_done');
  },
  openRecords: () => dispatchDeepLink('main/futures'),
  find: async ({ steps }, time) => (await findExecutedSteps(steps, time)).every(Boolean),
});
