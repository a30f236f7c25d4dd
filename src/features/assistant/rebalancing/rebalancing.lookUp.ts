import { editLeverage, positionList } from '@/data/futures/account';
import { OrderCode, placingOf, settingTargets } from '@/data/futures/orders';
import { comparedText, type LookUp, lookUp, lookUpAgain, titleWith } from '@/data/sending';
import type { DateRange } from '@/lib/dates';
import { dispatchDeepLink } from '@/navigation';
import { l10nTranslate } from '@/texts';
import type { Failure } from './outcome';
import { outcomeText } from './outcomeTexts';
import { type LevelsByContract, levelsAfter, levelsWith, type SentStep } from './request';

/** One step, as the same change by hand is looked up. */
interface Trace {
  readonly kind: string;
  readonly wanted: unknown;
}

interface OwnLeverage {
  readonly positionId: string;
  readonly symbol: string;
  readonly level: number;
}

/** Positions that are held apart have a leverage each: that of their contract says nothing of it. */
const findOwnLeverage = lookUp('positionLeverage', {
  title: ({ symbol, level }: OwnLeverage) =>
    `${l10nTranslate('trade_leverage')} ${symbol} ${level}X`,
  async find({ positionId, level }) {
    const position = (await positionList.loadOrThrow()).find(({ id }) => id === positionId);
    return position?.leverageLevel === level;
  },
});

const traceOf = ({ kind, wanted }: LookUp): Trace => ({ kind, wanted });

/** By what each step is found again: an order, a stop loss, or the leverage of a contract. */
export function tracesOf(steps: readonly SentStep[], now: LevelsByContract): readonly Trace[] {
  const after = levelsAfter(steps, now);
  return steps.map(({ held, outgoing }) => {
    const { contract, open, side } = held;
    const contractId = contract.record.id;
    if (outgoing.kind === 'reduceLeverage' && open.mergeSplitMode === 'separate') {
      const { id: positionId, symbol } = open;
      return traceOf(findOwnLeverage({ positionId, symbol, level: outgoing.to }));
    }
    if (outgoing.kind === 'reduceLeverage') {
      const { long, short } = levelsWith(held, outgoing.to, after) ?? { long: 0, short: 0 };
      return traceOf(editLeverage(contract, long, short).action.find);
    }
    if (outgoing.kind === 'setStopLoss') {
      const price = outgoing.price.toString();
      const shared = { kind: 'stopLoss', basis: 'latest', isForPart: false } as const;
      const volume = outgoing.contracts.toString();
      return traceOf(
        settingTargets(open, [{ ...shared, triggerPrice: price, price, volume }]).find,
      );
    }
    const opens = outgoing.kind === 'addPosition';
    const order = placingOf({
      contractId,
      marginMode: open.positionType,
      leverage: open.leverageLevel,
      open: opens,
      buy: (side === 'long') === opens,
      type: opens ? OrderCode.goodTillCancelled : OrderCode.market,
      price: opens ? outgoing.price.toString() : null,
      volume: outgoing.contracts.toString(),
    });
    return traceOf(order.find);
  });
}

/** Which of the steps have come about, as far as anybody can tell. Throws where nobody can. */
export async function seenSteps(traces: readonly Trace[], time: DateRange): Promise<boolean[]> {
  const before = new Map<string, number>();
  const found = await Promise.all(
    traces.map(async ({ kind, wanted }) => (await lookUpAgain(kind, wanted))?.find?.(time)),
  );
  return found.map((seen, place) => {
    if (!Array.isArray(seen)) return seen === true;
    // Two steps alike need a record each.
    const mark = comparedText(traces[place]);
    const taken = before.get(mark) ?? 0;
    before.set(mark, taken + 1);
    return seen.length > taken;
  });
}

interface Wanted {
  readonly steps: readonly Trace[];
  /** What was chosen with them, and didn't leave. */
  readonly shown?: { readonly symbols: readonly string[]; readonly notSent: readonly Failure[] };
}

export const findRebalancing = lookUp('rebalancing', {
  title: ({ shown }: Wanted) =>
    titleWith(l10nTranslate('ai_aiRebalancePlanTitle'), ...(shown?.symbols ?? [])),
  placed({ steps, shown }) {
    const { notSent = [] } = shown ?? {};
    return outcomeText(notSent, steps.length + notSent.length) ?? l10nTranslate('sending_done');
  },
  openRecords: () => dispatchDeepLink('main/futures'),
  find: async ({ steps }, time) => (await seenSteps(steps, time)).every(Boolean),
});
