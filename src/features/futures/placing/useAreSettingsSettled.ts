import { useState } from 'react';
import { useHasStoppedChanging } from '@/ui-kit/hooks/useHasStoppedChanging';
import type { PlannedForm } from '../form/useFuturesOrderForm';

/**
 * Returns false for a moment after the leverage or the margin mode has changed, for example on
 * another device, or after a bonus has appeared or ended: the user may not have noticed before
 * tapping.
 *
 * In one-way mode, this also applies to the position: once it is closed, the same button opens an
 * opposite one.
 */
export function useAreSettingsSettled({ conditions, funds }: PlannedForm): boolean {
  const { nowLevel, sellNowLevel, marginModel, mergeSplitFlag } = conditions?.config ?? {};
  const terms = conditions
    ? [nowLevel, sellNowLevel, marginModel, mergeSplitFlag, funds !== null].join()
    : '';
  const [initialTerms, setInitialTerms] = useState('');
  if (!initialTerms && terms) setInitialTerms(terms);
  const { long, short } = conditions?.positions ?? {};
  const isOneWay = conditions?.config.positionModel === 'oneWay';
  const isPositionSettled = useHasStoppedChanging(
    isOneWay ? `${long?.quantity} ${short?.quantity}` : '',
  );
  return (useHasStoppedChanging(terms) || terms === initialTerms) && isPositionSettled;
}
