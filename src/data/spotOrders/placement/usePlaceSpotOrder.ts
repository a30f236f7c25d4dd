import { useState } from 'react';
import { useReloadBalances } from '@/data/balances';
import { anything } from '@/lib/read';
import { post, responseIsSuccess } from '@/net/http';
import { l10nTranslate } from '@/texts';
import { showToast } from '@/ui-kit/Toast/showToast';
import type { SpotFormKind } from '../form/SpotOrderForm';
import { clearVolume } from '../form/SpotOrderForm';
import { editForm } from '../form/spotOrderForms';
import { useSpotOrderForm } from '../form/useSpotOrderForm';
import { limitOrder, marketOrder } from './orderRequest';

/**
 * The order button of a form: `const { place, isPlacing } = usePlaceSpotOrder('vertical')`. It checks
 * what is entered, helps when the balance doesn't reach, sends the order once, says what came of it
 * and clears the form.
 */
export function usePlaceSpotOrder(kind: SpotFormKind) {
  const form = useSpotOrderForm(kind);
  const reloadBalances = useReloadBalances();
  const [isPlacing, setIsPlacing] = useState(false);

  async function place() {
    const request = form.isLimit
      ? limitOrder(form, form.symbol)
      : marketOrder(form, form, form.symbol);
    if (!request) return;
    setIsPlacing(true);
    const result = await post('/spot/api/order/create', { body: request, read: anything });
    setIsPlacing(false);
    if (!responseIsSuccess(result)) return showToast(result.msg);
    editForm(kind, clearVolume);
    showToast(l10nTranslate('trade_createOrderSuccess'), 'success');
    void reloadBalances('spot');
  }

  return { place, isPlacing };
}
