import { useState } from 'react';
import { useHasStoppedChanging } from '@/ui-kit/hooks/useHasStoppedChanging';
import type { PlannedForm } from '../form/useFuturesOrderForm';

/**
 * Returns false for a moment after leverage, margin mode or the payer have changed, for example on
 * another device: the user may not have noticed before tapping.
 *
 * In one-way mode, this also applies to the position: once it is closed, the same button opens an
 * opposite one.
 */
export function useAreSettingsSettled({ setting, funds }: PlannedForm): boolean {
  const { nowLevel, sellNowLevel, marginModel, mergeSplitFlag } = setting?.config ?? {};
  const terms = setting
    ? [nowLevel, sellNowLevel, marginModel, mergeSplitFlag, funds !== null].join()
    : '';
  const [initialTerms, setInitialTerms] = useState('');
  if (!initialTerms && terms) setInitialTerms(terms);
  const { long, short } = setting?.positions ?? {};
  const isOneWay = setting?.config.positionModel === 'oneWay';
  const isPositionSettled = useHasStoppedChanging(
    isOneWay ? `${long?.quantity} ${short?.quantity}` : '',
  );
  return (useHasStoppedChanging(terms) || terms === initialTerms) && isPositionSettled;
}
