import { type Action, type Outcome, sendOnce } from '@/data/sending';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { showToast } from '@/ui-kit/Toast/showToast';

interface Words {
  /** Told when it is done; without it the screen shows that itself. */
  readonly placed?: string;
  /** In place of the short message that says why nothing was done. */
  readonly onRefused?: (message: string) => unknown;
  /** Opens the page on which the user sees what came of it. */
  readonly openRecords: () => unknown;
}

/** What the user must not miss stays until it has been read. */
async function tell(outcome: Outcome, words: Words): Promise<void> {
  const { placed, onRefused = showToast, openRecords } = words;
  switch (outcome.kind) {
    case 'placed':
      return showToast(placed, 'success');
    case 'refused':
      return void onRefused(outcome.message);
    case 'dropped':
      await confirm({
        title: l10nTranslate('sending_dropped'),
        message: l10nTranslate('sending_droppedTips'),
        confirmText: l10nTranslate('sending_iKnow'),
      });
      return;
    case 'unknown': {
      const wantsRecords = await confirm({
        title: l10nTranslate('sending_unknown'),
        message: l10nTranslate('sending_unknownTips'),
        confirmText: l10nTranslate('sending_records'),
        cancelText: l10nTranslate('sending_later'),
      });
      if (wantsRecords) openRecords();
    }
  }
}

/**
 * `sendOnce`, which says itself what came of it:
 *
 *   const outcome = await sendAndTell(action, {
 *     placed: t('assets_transferableSuccess'),
 *     openRecords: () => push('/…'),
 *   });
 */
export async function sendAndTell<T>(action: Action<T>, words: Words): Promise<Outcome<T> | null> {
  const onSearch = () => {
    showToast(l10nTranslate('sending_searching'), 'info');
    action.onSearch?.();
  };
  const outcome = await sendOnce({ ...action, onSearch });
  if (outcome) void tell(outcome, words);
  return outcome;
}
