import { useState } from 'react';
import { useIsSettled } from '@/ui-kit/hooks/useIsSettled';
import type { PlannedForm } from '../form/useFuturesOrderForm';

/**
 * False for a moment after leverage, modes or payer have become others, as another phone may change
 * them: who taps then has read what was before.
 */
export function useAreTermsRead({ setting, funds }: PlannedForm): boolean {
  const { nowLevel, sellNowLevel, marginModel, mergeSplitFlag } = setting?.config ?? {};
  const terms = setting
    ? [nowLevel, sellNowLevel, marginModel, mergeSplitFlag, funds !== null].join()
    : '';
  const [first, setFirst] = useState('');
  if (!first && terms) setFirst(terms);
  return useIsSettled(terms) || terms === first;
}
