import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { showToast } from '@/ui-kit/Toast/showToast';
import type { OrderOutcome } from './sendOrder';

const notice = (title: string, message: string) =>
  confirm({ title, message, confirmText: l10nTranslate('trade_confirm') });

/** Tells the user what is known. What they must not miss stays until they have read it. */
export async function reportOutcome(outcome: OrderOutcome): Promise<void> {
  switch (outcome.kind) {
    case 'placed':
      return showToast(l10nTranslate('trade_createOrderSuccess'), 'success');
    case 'refused':
      return showToast(outcome.message);
    case 'missing':
      await notice(l10nTranslate('trade_orderMissing'), l10nTranslate('trade_orderMissingTips'));
      return;
    case 'unknown':
      await notice(l10nTranslate('trade_orderUnknown'), l10nTranslate('trade_orderUnknownTips'));
  }
}
