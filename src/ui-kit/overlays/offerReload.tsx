import { withTimeout } from '@/lib/withTimeout';
import { hasNewerBuild } from '@/platform/hasNewerBuild';
import { l10nTranslate } from '@/texts';
import { ConfirmDialog } from '../ConfirmDialog/ConfirmDialog';
import { openOverlay } from './openOverlay';

const CHECK_TIMEOUT_MS = 3_000;

let isAsking = false;

async function askToReload() {
  isAsking = true;
  const agreed = await openOverlay<true>(({ close, onClose, ...control }) => (
    <ConfirmDialog
      {...control}
      title={l10nTranslate('kit_updatedTitle')}
      message={l10nTranslate('kit_updatedText')}
      confirmText={l10nTranslate('common_reload')}
      cancelText={l10nTranslate('common_cancel')}
      onAnswer={(agrees) => (agrees ? close(true) : onClose())}
    />
  ));
  isAsking = false;
  if (agreed) location.reload();
}

/**
 * Offers to reload the app if it has been updated: the server may no longer have the scripts that
 * this page hasn't loaded yet, and retrying wouldn't help. Never reloads automatically, as typed
 * text would be lost. Returns whether there was an update.
 */
export async function offerReload(isUserWaiting: () => boolean): Promise<boolean> {
  if (!(await withTimeout(hasNewerBuild(), CHECK_TIMEOUT_MS).catch(() => false))) return false;
  if (isUserWaiting() && !isAsking) void askToReload();
  return true;
}
