import { loadOverlay } from '../overlays/loadOverlay';
import { type OverlayOptions, openOverlay } from '../overlays/openOverlay';
import type { Dismissal } from '../overlays/useModal';
import type { ConfirmDialogOptions } from './ConfirmDialog';

interface ConfirmOptions extends ConfirmDialogOptions, Dismissal, OverlayOptions {}

/**
 * Shows a question or a notice. Returns true for the confirm button, false for the cancel button,
 * and undefined if the user dismisses the dialog.
 */
export async function confirm({
  aboveAllPages = false,
  signal,
  ...dialogOptions
}: ConfirmOptions): Promise<boolean | undefined> {
  const module = await loadOverlay(() => import('./ConfirmDialog'), {
    followsUser: true,
    aboveAllPages,
  });
  if (!module) return undefined;
  return openOverlay<boolean>(
    ({ open, onClosed, close, onClose }) => (
      <module.ConfirmDialog
        {...dialogOptions}
        open={open}
        onClosed={onClosed}
        onAnswer={(agreed) => (agreed === undefined ? onClose() : close(agreed))}
      />
    ),
    { aboveAllPages, signal },
  );
}
