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

/** Told besides, where it is certain that only some of the steps that were sent have failed. */
export function restText(failures: readonly Failure[], sent: number): string | null {
  const isPart = failures.length > 0 && failures.length < sent;
  // One that names no step may stand for all of them.
  const isCertain = failures.every(({ dimension }) => dimension !== '');
  return isPart && isCertain ? l10nTranslate('ai_partialExecution') : null;
}

/** All of it in one text; undefined where everything is done. */
export function outcomeText(failures: readonly Failure[], sent: number): string | undefined {
  if (failures.length === 0) return undefined;
  const lines = failures.map(failureTexts).flatMap(({ title, text }) => [title, text]);
  const rest = restText(failures, sent);
  return (rest ? [...lines, rest] : lines).join('\n');
}
