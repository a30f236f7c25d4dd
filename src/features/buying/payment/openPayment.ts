import { useEffect, useState } from 'react';
import { MINUTE } from '@/lib/dates';
import { integerOrNull } from '@/lib/read';
import { push } from '@/navigation';
import { storedChoice } from '@/platform/storage';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { tellInTurn } from '@/views/sending';

/** Since when the provider's page has been open; a reload, or the app's end, leaves it so. */
const openSince = storedChoice<number | null>('kBuyCryptoPaymentOpen', integerOrNull, null, {
  of: 'user',
});

/** So long an order waits to be paid. */
const LAPSES_MS = 30 * MINUTE;

/** While the page that calls this is open, so is the payment, if it is the user's own. */
export function useOpenPayment(isOwner: boolean) {
  useEffect(() => {
    if (!isOwner) return;
    openSince.set(Date.now());
    return () => void openSince.set(null);
  }, [isOwner]);
}

/** The way to the provider's page is lost with it: whoever comes back hears what that means. */
export function useLostPayment() {
  const [since] = useState(openSince.get);
  useEffect(() => {
    // A payment that this page has led to is another one: it may still be closing.
    if (since === null || openSince.get() !== since) return;
    openSince.set(null);
    if (Date.now() - since < LAPSES_MS) void tellInTurn(tell);
  }, [since]);
}

async function tell() {
  const wantsOrders = await confirm({
    title: l10nTranslate('buying_leftPayment'),
    message: l10nTranslate('buying_leftPaymentTips'),
    confirmText: l10nTranslate('buying_seeOrders'),
    cancelText: l10nTranslate('assets_gotIt'),
  });
  if (wantsOrders) void push('/buyCryptoOrderList');
}
