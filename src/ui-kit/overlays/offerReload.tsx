import { withTimeout } from '@/lib/withTimeout';
import { hasNewerBuild } from '@/platform/hasNewerBuild';
import { l10nTranslate } from '@/texts';
import { ConfirmDialog } from '../ConfirmDialog/ConfirmDialog';
import { openOverlay } from './openOverlay';

const PATIENCE_MS = 3_000;

let isAsking = false;

async function ask() {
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
 * text would be lost. Returns whether there was an update. `isWanted` returns whether the user is
 * still waiting.
 */
export async function offerReload(isWanted: () => boolean): Promise<boolean> {
  if (!(await withTimeout(hasNewerBuild(), PATIENCE_MS).catch(() => false))) return false;
  if (isWanted() && !isAsking) void ask();
  return true;
}
