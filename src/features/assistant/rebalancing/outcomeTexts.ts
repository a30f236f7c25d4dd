import { l10nTranslate } from '@/texts';
import type { Failure } from './outcome';
import { STEP_KINDS, STEPS } from './steps';

function dimensionText(dimension: string): string {
  if (!dimension) return l10nTranslate('ai_aiRebalanceStepLabelOther');
  const kind = STEP_KINDS.find((one) => STEPS[one].dimension === dimension.toUpperCase());
  return kind ? l10nTranslate(STEPS[kind].outcome) : dimension;
}

/** What a step was for, and what has come of it. */
export function failureTexts({ symbol: known, contractId, dimension, message }: Failure) {
  const symbol =
    known ||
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
 * Told besides: where it is certain that only some of the `chosen` steps have failed, and where the user
 * sets a stop loss himself that the position is left without.
 */
export function restTexts(failures: readonly Failure[], chosen: number): readonly string[] {
  const isPart = failures.length > 0 && failures.length < chosen;
  // One that names no step may stand for all of them.
  const isCertain = failures.every(({ dimension }) => dimension !== '');
  const lacksStopLoss = failures.some(
    ({ dimension, message, isWithoutPosition }) =>
      dimension === STEPS.setStopLoss.dimension && message !== null && !isWithoutPosition,
  );
  return [
    ...(isPart && isCertain ? [l10nTranslate('ai_partialExecution')] : []),
    ...(lacksStopLoss ? [l10nTranslate('ai_stopLossByHand')] : []),
  ];
}

/** All of it in one text; undefined where everything is done. */
export function outcomeText(failures: readonly Failure[], chosen: number): string | undefined {
  if (failures.length === 0) return undefined;
  const lines = failures.map(failureTexts).flatMap(({ title, text }) => [title, text]);
  return [...lines, ...restTexts(failures, chosen)].join('\n');
}
