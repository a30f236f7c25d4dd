import { loadWithRetry } from '@/lib/loadWithRetry';
import { canShowPrompt, queuePrompt, showBeforePrompts } from '@/navigation';
import { currentSession } from '@/session';
import { preloadOverlays } from '@/ui-kit/overlays/preloadOverlays';

interface OutcomeDialogOptions {
  /**
   * Whether the user is still in the place where they started the action, waiting for its outcome.
   * The dialog then opens as soon as they aren't typing, even on pages where nothing else may pop
   * up.
   */
  readonly isStillHere?: boolean;
  /**
   * For places that the user can leave and return to: returns whether the user is there. The dialog
   * then doesn't have to wait for other prompts.
   */
  readonly isInFront?: () => boolean;
}

/**
 * Opens a dialog about the outcome of an action. Without options, it waits until other prompts are
 * closed. Never opens if the user has signed out meanwhile.
 */
export async function queueOutcomeDialog(
  show: () => Promise<unknown>,
  { isStillHere = false, isInFront }: OutcomeDialogOptions = {},
) {
  const { ended } = currentSession();
  // Retries until the dialog's code is loaded. If loading failed on a bad connection, the message
  // would count as seen.
  await loadWithRetry(preloadOverlays);
  const showUnlessSignedOut = async () => ended?.aborted || show();
  if (isStillHere) await showBeforePrompts(showUnlessSignedOut);
  else if (isInFront)
    await showBeforePrompts(showUnlessSignedOut, () => isInFront() || canShowPrompt());
  else await queuePrompt(showUnlessSignedOut);
}
