import { useState } from 'react';
import { describeError, log } from '@/platform/log';
import { l10nTranslate } from '@/texts';
import { UserLeftError } from '@/ui-kit/LoadingOverlay/blockPageWhile';
import type { SubmitFactors } from '../askForCodes';
import {
  type FactorEntries,
  isPasswordFactor,
  toVerificationFields,
  type VerificationFactor,
} from '../VerificationItem';

const CODE_LENGTH = 6;

const isComplete = (factor: VerificationFactor, entry = '') =>
  isPasswordFactor(factor) ? entry !== '' : entry.length === CODE_LENGTH;

/**
 * State of a verification form: the entered codes, the exchange's last refusal, and whether a
 * request is in flight.
 */
export function useVerificationForm<T>(
  factors: readonly VerificationFactor[],
  submit: SubmitFactors<T>,
  onDone: () => void,
) {
  const [entries, setEntries] = useState<FactorEntries>({});
  const [problem, setProblem] = useState('');
  const [isBusy, setBusy] = useState(false);

  async function send(typed: FactorEntries) {
    setBusy(true);
    try {
      const result = await submit(toVerificationFields(factors, typed), factors);
      if (result.isDone) onDone();
      else setProblem(result.message);
    } catch (error) {
      if (error instanceof UserLeftError) return;
      log.error(`Submitting the verification codes failed: ${describeError(error)}`);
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
    enter(factor: VerificationFactor, text: string) {
      if (isBusy) return;
      setProblem('');
      setEntries({ ...entries, [factor]: text });
    },
    /** `latest` contains entries that were made just now, and aren't in the state yet. */
    verify(latest: FactorEntries = {}) {
      const typed = { ...entries, ...latest };
      if (!isBusy && factors.every((factor) => isComplete(factor, typed[factor]))) void send(typed);
    },
  };
}
