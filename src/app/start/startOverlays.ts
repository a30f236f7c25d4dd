import { provideNotice } from '@/net/http';
import { onSignedIn, providePrompts } from '@/session';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { showLoading } from '@/ui-kit/LoadingOverlay/showLoading';
import { dropPageOverlays } from '@/ui-kit/overlays/openOverlay';
import { showToast } from '@/ui-kit/Toast/showToast';

/** What the rooms below say to the user is shown by the kit's messages and dialogs. */
export function startOverlays() {
  provideNotice(showToast);
  providePrompts({
    showToast,
    async showDialog({ message, confirm: confirmText, cancel: cancelText }) {
      const agreed = await confirm({ message, confirmText, cancelText, aboveAllPages: true });
      return agreed === true;
    },
    coverScreen: showLoading,
  });
  // Sheets that show the last user's data don't outlive the session.
  onSignedIn(() => () => dropPageOverlays());
}
