import { useState } from 'react';
import { errorText, log } from '@/platform/log';
import { l10nTranslate } from '@/texts';
import { HasGone } from '@/ui-kit/LoadingOverlay/whileLoading';
import type { SubmitFactors } from '../askForCodes';
import { type Entries, type Factor, fieldsOf, isPassword } from '../VerificationItem';

const CODE_LENGTH = 6;

const isComplete = (factor: Factor, entry = '') =>
  isPassword(factor) ? entry !== '' : entry.length === CODE_LENGTH;

/** What was typed for the factors that are asked for, and what the exchange says to it. */
export function useSecurityCheck<T>(
  factors: readonly Factor[],
  submit: SubmitFactors<T>,
  onDone: () => void,
) {
  const [entries, setEntries] = useState<Entries>({});
  const [problem, setProblem] = useState('');
  const [isBusy, setBusy] = useState(false);

  async function send(typed: Entries) {
    setBusy(true);
    try {
      const verdict = await submit(fieldsOf(factors, typed), factors);
      if (verdict.isDone) onDone();
      else setProblem(verdict.message);
    } catch (error) {
      if (error instanceof HasGone) return;
      log.error(errorText(error));
      setProblem(l10nTranslate('common_unknownError'));
    } finally {
      setBusy(false);
    }
  }

  return {
    entries,
    problem,
    isBusy,
    isReady: factors.every((factor) => isComplete(factor, entries[factor])),
    enter(factor: Factor, text: string) {
      if (isBusy) return;
      setProblem('');
      setEntries({ ...entries, [factor]: text });
    },
    /** With what has just been typed, which isn't among the entries yet. */
    verify(latest: Entries = {}) {
      const typed = { ...entries, ...latest };
      if (!isBusy && factors.every((factor) => isComplete(factor, typed[factor]))) void send(typed);
    },
  };
}
