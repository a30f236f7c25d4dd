import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';

/** Stays until it has been read. It waits below the lock, where only the user reads it. */
export const tell = (title: string, message: string, { aboveAllPages = false } = {}) =>
  confirm({
    title: l10nTranslate(title),
    message: l10nTranslate(message),
    confirmText: l10nTranslate('security_iKnow'),
    aboveAllPages,
  });
