import { provideNotice } from '@/net/http';
import { onSignedIn } from '@/session';
import { dropPageOverlays } from '@/ui-kit/overlays/openOverlay';
import { showToast } from '@/ui-kit/Toast/showToast';

/** Connects the kit's messages and sheets with the rooms that know nothing of each other. */
export function startOverlays() {
  provideNotice(showToast);
  // Sheets that show the last user's data don't outlive the session.
  onSignedIn(() => () => dropPageOverlays());
}
