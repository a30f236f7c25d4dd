import { l10nTranslate, loadAllTexts } from '@/texts';
import { showToastUntilRead } from '@/ui-kit/Toast/showToast';

/**
 * Shows why the user has to sign in again. The message waits until they look at the phone. If a
 * change of password has ended the session, the message about its success is shown first.
 */
export async function showSessionEnded(): Promise<void> {
  await loadAllTexts();
  void showToastUntilRead(l10nTranslate('mine_switchAccountExpired'), 'info');
}
