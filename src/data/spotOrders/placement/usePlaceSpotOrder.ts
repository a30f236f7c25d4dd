import { type QueryClient, useQueryClient } from '@tanstack/react-query';
import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import { toDecimalOrZero } from '@/lib/decimal';
import { keyedDebounce } from '@/lib/keyedDebounce';
import { currentSession, isCurrent } from '@/session';
import { l10nTranslate } from '@/texts';
import { showToast } from '@/ui-kit/Toast/showToast';
import { enteredVolume } from '../form/figures';
import { clearVolume, type SpotFormKind } from '../form/SpotOrderForm';
import { editForm } from '../form/spotOrderForms';
import type { SpotOrderFormView } from '../form/useSpotOrderForm';
import { reloadSpotAccount } from '../reloadSpotAccount';
import { canPay } from './canPay';
import { limitOrder, marketOrder, type OrderRequest, spentBy } from './orderRequest';
import { reportOutcome } from './reportOutcome';
import { sendOrder } from './sendOrder';

/** Taps within this time are one order. */
const BURST = 1000;

type Phase = 'idle' | 'waiting' | 'sending';

/** It outlives the views: a form that is drawn anew doesn't forget that its order is on the way. */
const phases = createStore<Readonly<Record<SpotFormKind, Phase>>>(() => ({
  vertical: 'idle',
  buy: 'idle',
  sell: 'idle',
}));

const setPhase = (kind: SpotFormKind, phase: Phase) => phases.setState({ [kind]: phase });

/** What was entered may have changed while the order was on its way: that stays. */
const clearOrdered = ({ kind, quantity, amount }: SpotOrderFormView) =>
  editForm(kind, (now) =>
    now.quantity === quantity && now.amount === amount ? clearVolume(now) : now,
  );

async function placeOrder(form: SpotOrderFormView, request: OrderRequest, client: QueryClient) {
  if (!(await canPay(form, spentBy(request), client))) return;
  const session = currentSession();
  const outcome = await sendOrder(request, () =>
    showToast(l10nTranslate('trade_orderSearching'), 'info'),
  );
  if (!isCurrent(session)) return;
  if (outcome.kind === 'placed') clearOrdered(form);
  reloadSpotAccount(client);
  await reportOutcome(outcome);
}

function tap(form: SpotOrderFormView, client: QueryClient) {
  const { kind, symbol } = form;
  if (phases.getState()[kind] === 'sending') return;
  if (toDecimalOrZero(enteredVolume(form, form)).isZero()) {
    return showToast(l10nTranslate('trade_inputVol'));
  }
  if (form.isLimit && toDecimalOrZero(form.price).isZero()) {
    return showToast(l10nTranslate('trade_inputPrice'));
  }
  const request = form.isLimit ? limitOrder(form, symbol) : marketOrder(form, form, symbol);
  if (!request) return;

  const session = currentSession();
  setPhase(kind, 'waiting');
  keyedDebounce(`spot_create_order_${kind}`, BURST, async () => {
    setPhase(kind, 'sending');
    try {
      if (isCurrent(session)) await placeOrder(form, request, client);
    } finally {
      setPhase(kind, 'idle');
    }
  });
}

/**
 * The order button of a form: `const { place, isPlacing } = usePlaceSpotOrder(form)`. It orders what
 * was on screen at the tap, once, helps when the balance doesn't reach, says what came of it and
 * clears the form.
 */
export function usePlaceSpotOrder(form: SpotOrderFormView) {
  const client = useQueryClient();
  const isPlacing = useStore(phases, (all) => all[form.kind] !== 'idle');
  return { place: () => tap(form, client), isPlacing };
}
