import { l10nTranslate, loadAllTexts } from '@/texts';
import { showToast } from '@/ui-kit/Toast/showToast';

/** Whoever is asked to sign in hears why, also if the phone lay aside when it happened. */
export async function tellOfEnd(): Promise<void> {
  await loadAllTexts();
  showToast(l10nTranslate('mine_switchAccountExpired'), 'info', { onRead: () => {} });
}
