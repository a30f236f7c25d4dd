import { showInTurn } from '@/navigation';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { showToast } from '@/ui-kit/Toast/showToast';
import { type LookUp, SHORT_PATIENCE_MS } from './lookUp';
import type { Outcome } from './sendOnce';

const messageOf = (outcome: Outcome, { placed, unknown, openRecords }: LookUp): string | null => {
  switch (outcome.kind) {
    case 'placed':
      return outcome.instead ?? placed?.() ?? l10nTranslate('sending_done');
    case 'refused':
      return outcome.message
        ? l10nTranslate('sending_refused', { reason: outcome.message })
        : l10nTranslate('sending_refusedTips');
    case 'unknown':
      if (unknown) return unknown();
      return l10nTranslate(openRecords ? 'sending_unknownTips' : 'sending_unknownSetting');
    default:
      return null;
  }
};

/**
 * For a user who has gone on to something else, or has just opened the app again: it names what it was.
 * Money waits until it has been read.
 */
export async function tellLater(lookUp: LookUp, outcome: Outcome): Promise<void> {
  const { openRecords, patience } = lookUp;
  const title = lookUp.title();
  const message = messageOf(outcome, lookUp);
  if (message === null) return;
  if (outcome.kind === 'placed' && patience <= SHORT_PATIENCE_MS) {
    return showToast(`${title}: ${message}`, 'success');
  }
  await showInTurn(async () => {
    const wantsRecords = await confirm({
      title,
      message,
      confirmText: l10nTranslate(openRecords ? 'sending_records' : 'sending_iKnow'),
      ...(openRecords && { cancelText: l10nTranslate('sending_later') }),
    });
    if (wantsRecords) openRecords?.();
  });
}
