import { loadWithRetry } from '@/lib/loadWithRetry';
import { canShowPrompt, queuePrompt, showBeforePrompts } from '@/navigation';
import { currentSession } from '@/session';
import { preloadOverlays } from '@/ui-kit/overlays/preloadOverlays';

/**
 * Opens a dialog about the outcome of an action. If `isStillHere`, the user is waiting for it: it opens
 * as soon as they aren't typing, even on pages where nothing else may pop up. Otherwise it waits
 * until other prompts are closed. `isNear` is for pages that stay open for a long time: if it
 * returns true, the dialog doesn't have to wait. If another user has signed in, it never opens.
 */
export async function queueOutcomeDialog(
  show: () => Promise<unknown>,
  {
    isStillHere = false,
    isNear,
  }: { readonly isStillHere?: boolean; readonly isNear?: () => boolean } = {},
) {
  const { ended } = currentSession();
  // Retries until the dialog's code is loaded. If loading failed on a bad connection, the message
  // would count as seen.
  await loadWithRetry(preloadOverlays);
  const showUnlessSignedOut = async () => ended?.aborted || show();
  if (isStillHere) await showBeforePrompts(showUnlessSignedOut);
  else if (isNear) await showBeforePrompts(showUnlessSignedOut, () => isNear() || canShowPrompt());
  else await queuePrompt(showUnlessSignedOut);
}
