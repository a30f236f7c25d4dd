import { changeLeverageAction, positionList } from '@/data/futures/account';
import { OrderTypeCode, placeFuturesOrderAction, setTargetsAction } from '@/data/futures/orders';
import { comparedText, defineLookUp, type LookUp, restoreLookUp, titleWith } from '@/data/sending';
import type { DateRange } from '@/lib/dates';
import { dispatchDeepLink } from '@/navigation';
import { l10nTranslate } from '@/texts';
import type { FailedStep } from './failedSteps';
import { outcomeText } from './outcomeTexts';
import {
  type LeverageByContract,
  leverageAfterSteps,
  leverageOfStep,
  type SendableStep,
} from './rebalancingBody';

/**
 * Identifies one step in the exchange's records, in the same way as if the user had made the change
 * manually.
 */
interface StepLookUp {
  readonly kind: string;
  readonly wanted: unknown;
}

interface PositionLeverage {
  readonly positionId: string;
  readonly symbol: string;
  readonly level: number;
}

/**
 * For separate positions. Each has its own leverage, so the leverage of the contract doesn't show
 * whether the step was carried out.
 */
const positionLeverageLookUp = defineLookUp('positionLeverage', {
  title: ({ symbol, level }: PositionLeverage) =>
    `${l10nTranslate('trade_leverage')} ${symbol} ${level}X`,
  async find({ positionId, level }) {
    const position = (await positionList.loadOrThrow()).find(({ id }) => id === positionId);
    return position?.leverageLevel === level;
  },
});

const toStepLookUp = ({ kind, wanted }: LookUp): StepLookUp => ({ kind, wanted });

/** Returns how to find each step afterwards: by its order, its stop loss, or the new leverage. */
export function stepLookUpsOf(
  steps: readonly SendableStep[],
  currentLeverage: LeverageByContract,
): readonly StepLookUp[] {
  const leverageAfter = leverageAfterSteps(steps, currentLeverage);
  return steps.map(({ matched, values }) => {
    const { contract, position, side } = matched;
    const contractId = contract.record.id;
    if (values.kind === 'reduceLeverage' && position.mergeSplitMode === 'separate') {
      const { id: positionId, symbol } = position;
      return toStepLookUp(positionLeverageLookUp({ positionId, symbol, level: values.to }));
    }
    if (values.kind === 'reduceLeverage') {
      // Always known here: the leverage is loaded for all contracts whose leverage changes.
      const { long, short } = leverageOfStep(matched, values.to, leverageAfter) ?? {
        long: 0,
        short: 0,
      };
      return toStepLookUp(changeLeverageAction(contract, long, short).action.lookUp);
    }
    if (values.kind === 'setStopLoss') {
      const price = values.price.toString();
      const shared = { kind: 'stopLoss', basis: 'latest', isForPart: false } as const;
      const volume = values.contracts.toString();
      return toStepLookUp(
        setTargetsAction(position, [{ ...shared, triggerPrice: price, price, volume }]).lookUp,
      );
    }
    const isOpening = values.kind === 'addPosition';
    const order = placeFuturesOrderAction({
      contractId,
      marginMode: position.positionType,
      leverage: position.leverageLevel,
      open: isOpening,
      buy: (side === 'long') === isOpening,
      type: isOpening ? OrderTypeCode.goodTillCancelled : OrderTypeCode.market,
      price: isOpening ? values.price.toString() : null,
      volume: values.contracts.toString(),
    });
    return toStepLookUp(order.lookUp);
  });
}

/**
 * Returns which steps were carried out according to the exchange's records. Throws if the records
 * can't be loaded.
 */
export async function findExecutedSteps(
  stepLookUps: readonly StepLookUp[],
  time: DateRange,
): Promise<boolean[]> {
  const usedRecords = new Map<string, number>();
  const results = await Promise.all(
    stepLookUps.map(async ({ kind, wanted }) => (await restoreLookUp(kind, wanted))?.find?.(time)),
  );
  return results.map((result, index) => {
    if (!Array.isArray(result)) return result === true;
    // Two identical steps need two records.
    const key = comparedText(stepLookUps[index]);
    const usedCount = usedRecords.get(key) ?? 0;
    usedRecords.set(key, usedCount + 1);
    return result.length > usedCount;
  });
}

interface SentRebalancing {
  readonly steps: readonly StepLookUp[];
  /** For the messages to the user: the symbols, and the chosen steps that weren't sent. */
  readonly shown?: { readonly symbols: readonly string[]; readonly notSent: readonly FailedStep[] };
}

export const rebalancingLookUp = defineLookUp('rebalancing', {
  title: ({ shown }: SentRebalancing) =>
    titleWith(l10nTranslate('ai_aiRebalancePlanTitle'), ...(shown?.symbols ?? [])),
  successText({ steps, shown }) {
    const { notSent = [] } = shown ?? {};
    return outcomeText(notSent, steps.length + notSent.length) ?? l10nTranslate('sending_done');
  },
  openRecords: () => dispatchDeepLink('main/futures'),
  find: async ({ steps }, time) => (await findExecutedSteps(steps, time)).every(Boolean),
});
