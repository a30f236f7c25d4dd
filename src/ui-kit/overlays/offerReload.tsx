import { withinTime } from '@/lib/withinTime';
import { isUpdated } from '@/platform/isUpdated';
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
 * After an update the server may lack what this page hasn't loaded yet: no other try would bring it. Nothing
 * reloads by itself, as what was typed would be lost. Answers whether that is the reason. `isWanted`: its user
 * hasn't gone on meanwhile.
 */
export async function offerReload(isWanted: () => boolean): Promise<boolean> {
  if (!(await withinTime(isUpdated(), PATIENCE_MS).catch(() => false))) return false;
  if (isWanted() && !isAsking) void ask();
  return true;
}
