import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';

/**
 * Shows a message that the user must confirm. While the app is locked, the message waits behind the
 * lock screen, where nobody else can read it. With `aboveAllPages` it doesn't wait.
 */
export const showMessage = (title: string, message: string, { aboveAllPages = false } = {}) =>
  confirm({
    title: l10nTranslate(title),
    message: l10nTranslate(message),
    confirmText: l10nTranslate('security_iKnow'),
    aboveAllPages,
  });
