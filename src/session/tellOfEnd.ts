import { l10nTranslate, loadAllTexts } from '@/texts';
import { showNews } from '@/ui-kit/Toast/showToast';

/**
 * Whoever is asked to sign in hears why, also if the phone lay aside when it happened. If his new password
 * has ended the session, he reads first that it counts.
 */
export async function tellOfEnd(): Promise<void> {
  await loadAllTexts();
  void showNews(l10nTranslate('mine_switchAccountExpired'), 'info');
}
