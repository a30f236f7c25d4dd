import { returnToPageBefore } from '@/navigation';
import { l10nTranslate } from '@/texts';
import { showToast } from '@/ui-kit/Toast/showToast';

/** Leaves the sign-in pages for the one on which they were opened. */
export function finishSignIn() {
  returnToPageBefore('/login');
  showToast(l10nTranslate('authentication_loginSuccess'));
}
