import { useState } from 'react';
import { useIsSettled } from '@/ui-kit/hooks/useIsSettled';
import type { PlannedForm } from '../form/useFuturesOrderForm';

/**
 * False for a moment after leverage, modes or payer have become others, as another phone may change
 * them: who taps then has read what was before. So it is with what there is to close, where the same button
 * opens a position as soon as there is none.
 */
export function useAreTermsRead({ setting, funds }: PlannedForm): boolean {
  const { nowLevel, sellNowLevel, marginModel, mergeSplitFlag } = setting?.config ?? {};
  const terms = setting
    ? [nowLevel, sellNowLevel, marginModel, mergeSplitFlag, funds !== null].join()
    : '';
  const [first, setFirst] = useState('');
  if (!first && terms) setFirst(terms);
  const { long, short } = setting?.held ?? {};
  const isOneWay = setting?.config.positionModel === 'oneWay';
  const isHeldRead = useIsSettled(isOneWay ? `${long?.quantity} ${short?.quantity}` : '');
  return (useIsSettled(terms) || terms === first) && isHeldRead;
}
