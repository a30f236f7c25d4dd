import { l10nTranslate } from '@/texts';
import type { FailedStep } from './failedSteps';
import { STEP_KINDS, STEPS } from './steps';

function dimensionText(dimension: string): string {
  if (!dimension) return l10nTranslate('ai_aiRebalanceStepLabelOther');
  const kind = STEP_KINDS.find((stepKind) => STEPS[stepKind].dimension === dimension.toUpperCase());
  return kind ? l10nTranslate(STEPS[kind].outcomeLabel) : dimension;
}

/** Returns the texts for a step that failed, or whose outcome is unknown. */
export function failureTexts({ symbol: knownSymbol, contractId, dimension, message }: FailedStep) {
  const symbol =
    knownSymbol ||
    l10nTranslate('ai_aiRebalanceExecuteResultContractFallback', { id: contractId ?? '--' });
  const step = dimensionText(dimension);
  if (message === null)
    return { title: symbol, text: `${step} → ${l10nTranslate('ai_stepUnknown')}` };
  const reason = message || l10nTranslate('ai_aiRebalanceExecuteResultDefaultFailureMessage');
  return {
    title: l10nTranslate('ai_aiRebalanceExecuteResultFailureTitle', { symbol }),
    text: `${step} → ${reason}`,
  };
}

/**
 * Returns additional notes: that the other steps were carried out, if that is certain, and how to
 * set a missing stop loss manually. `stepCount` is the number of all steps that the user has
 * chosen.
 */
export function additionalNotes(
  failures: readonly FailedStep[],
  stepCount: number,
): readonly string[] {
  const isPartial = failures.length > 0 && failures.length < stepCount;
  // A failure without a `dimension` may stand for all steps.
  const isCertain = failures.every(({ dimension }) => dimension !== '');
  const lacksStopLoss = failures.some(
    ({ dimension, message, isWithoutPosition }) =>
      dimension === STEPS.setStopLoss.dimension && message !== null && !isWithoutPosition,
  );
  return [
    ...(isPartial && isCertain ? [l10nTranslate('ai_partialExecution')] : []),
    ...(lacksStopLoss ? [l10nTranslate('ai_stopLossByHand')] : []),
  ];
}

/** Returns the whole outcome as one text, or undefined if all steps were carried out. */
export function outcomeText(
  failures: readonly FailedStep[],
  stepCount: number,
): string | undefined {
  if (failures.length === 0) return undefined;
  const lines = failures.map(failureTexts).flatMap(({ title, text }) => [title, text]);
  return [...lines, ...additionalNotes(failures, stepCount)].join('\n');
}
