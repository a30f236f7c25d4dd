import { useEffect, useState } from 'react';
import { MINUTE } from '@/lib/dates';
import { integerOrNull } from '@/lib/read';
import { push } from '@/navigation';
import { storedSetting } from '@/platform/storage';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { queueOutcomeDialog } from '@/views/sending';

/**
 * Time at which the provider's page was opened, or null if it has been closed. Still set after the
 * app was closed or reloaded on that page.
 */
const openedAt = storedSetting<number | null>('kBuyCryptoPaymentOpen', integerOrNull, null, {
  of: 'user',
});

/** Time until an unpaid order expires. */
const ORDER_LIFETIME_MS = 30 * MINUTE;

/**
 * Marks the payment as open while the calling page is open. `isOwner` is false if the payment
 * belongs to another account.
 */
export function useTrackOpenPayment(isOwner: boolean) {
  useEffect(() => {
    if (!isOwner) return;
    openedAt.set(Date.now());
    return () => void openedAt.set(null);
  }, [isOwner]);
}

/**
 * Tells the user what happens to their order if the app was closed or reloaded during the payment.
 * The payment page can't be opened again.
 */
export function useInterruptedPaymentNotice() {
  const [interruptedAt] = useState(openedAt.get);
  useEffect(() => {
    // Ignore a payment that was opened from this page: it may still be closing.
    if (interruptedAt === null || openedAt.get() !== interruptedAt) return;
    openedAt.set(null);
    if (Date.now() - interruptedAt < ORDER_LIFETIME_MS)
      void queueOutcomeDialog(showInterruptedPayment);
  }, [interruptedAt]);
}

async function showInterruptedPayment() {
  const wantsOrders = await confirm({
    title: l10nTranslate('buying_leftPayment'),
    message: l10nTranslate('buying_leftPaymentTips'),
    confirmText: l10nTranslate('buying_seeOrders'),
    cancelText: l10nTranslate('assets_gotIt'),
  });
  if (wantsOrders) void push('/buyCryptoOrderList');
}
