import { loadOverlay } from '../overlays/loadOverlay';
import { type OverlayOptions, openOverlay } from '../overlays/openOverlay';
import type { Dismissal } from '../overlays/useModal';
import type { Question } from './ConfirmDialog';

interface Request extends Question, Dismissal, OverlayOptions {}

/**
 * Asks, or tells: true for the confirm button, false for the cancel button, undefined when the
 * user turned it away.
 */
export async function confirm({
  aboveAllPages = false,
  goesWith,
  ...question
}: Request): Promise<boolean | undefined> {
  const parts = await loadOverlay(() => import('./ConfirmDialog'), {
    followsUser: true,
    aboveAllPages,
  });
  if (!parts) return undefined;
  return openOverlay<boolean>(
    ({ open, onClosed, close, onClose }) => (
      <parts.ConfirmDialog
        {...question}
        open={open}
        onClosed={onClosed}
        onAnswer={(agreed) => (agreed === undefined ? onClose() : close(agreed))}
      />
    ),
    { aboveAllPages, goesWith },
  );
}
