import { sendOnce } from '@/data/sending';
import { anything } from '@/lib/read';
import { refreshSignedInUser } from '@/session';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { whileLoading } from '@/ui-kit/LoadingOverlay/showLoading';
import { showToast } from '@/ui-kit/Toast/showToast';
import { endResendPauses } from '@/views/security/verification';

/** A change of how the account is protected. */
export interface Change {
  readonly path: string;
  readonly body: object;
  /** Asks the exchange, after a lost answer, whether it has come about. Null where it can't tell. */
  readonly isDone: (() => Promise<boolean>) | null;
  /** Told when nobody knows: what may hold now, and what to do about it. */
  readonly unknown?: string;
  readonly onUnknown?: () => unknown;
  /** Shows what the exchange has against it, where that isn't a short message. */
  readonly onRefused?: (message: string) => unknown;
  /** There is nobody left to ask about. */
  readonly endsSession?: boolean;
}

interface Watcher {
  readonly onRefused: (message: string) => unknown;
  /** The answer is lost, and the exchange is asked what holds now: that can take a minute. */
  readonly onSearch: () => unknown;
}

/** Waits below the lock, where only the user reads it. */
export const tell = (title: string, message: string, { aboveAllPages = false } = {}) =>
  confirm({
    title: l10nTranslate(title),
    message: l10nTranslate(message),
    confirmText: l10nTranslate('security_iKnow'),
    aboveAllPages,
  });

/** However often it is tapped, it leaves once. Answers whether it has come about; the user knows. */
export async function watchChange(change: Change, watcher: Watcher): Promise<boolean> {
  const { path, body, isDone, unknown = 'security_unknownTips' } = change;
  const outcome = await sendOnce({
    key: 'protection',
    path,
    body,
    read: anything,
    find: isDone,
    onSearch() {
      showToast(l10nTranslate('security_searching'), 'info');
      watcher.onSearch();
    },
  });
  switch (outcome?.kind) {
    case 'placed':
      endResendPauses();
      if (!change.endsSession) await refreshSignedInUser();
      return true;
    case 'refused':
      watcher.onRefused(outcome.message || l10nTranslate('common_unknownError'));
      return false;
    case 'dropped':
      void tell('security_dropped', 'security_droppedTips');
      return false;
    case 'unknown':
      change.onUnknown?.();
      void refreshSignedInUser();
      void tell('security_unknown', unknown);
      return false;
    default:
      return false;
  }
}

/** The same behind a cover, with a short message when the exchange says no. */
export async function sendChange(change: Change): Promise<boolean> {
  const { onRefused = showToast } = change;
  let sent = Promise.resolve(false);
  await whileLoading(
    new Promise<void>((resolve) => {
      sent = watchChange(change, { onRefused, onSearch: resolve });
      void sent.finally(resolve);
    }),
  );
  return sent;
}
