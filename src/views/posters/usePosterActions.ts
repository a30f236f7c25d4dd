import { useRef } from 'react';
import { capturePoster, savePoster, shareImage } from '@/platform/images';
import { useText } from '@/texts';
import { blockPageWhile } from '@/ui-kit/LoadingOverlay/blockPageWhile';
import { showToast } from '@/ui-kit/Toast/showToast';

interface PosterActions {
  readonly fileName: string;
  /** Width of the image in pixels, for example for printing. */
  readonly width?: number | undefined;
  /** Text key of the message when sharing fails. */
  readonly failed?: string;
  /** Called after the image was saved or shared. */
  readonly onDone: () => void;
}

/**
 * Returns functions that save and share the element under `poster` as an image, and show the user
 * whether it worked.
 */
export function usePosterActions({
  fileName,
  width,
  failed = 'assets_shareFailed',
  onDone,
}: PosterActions) {
  const t = useText();
  const poster = useRef<HTMLDivElement>(null);

  async function save() {
    const outcome = await blockPageWhile(savePoster(poster.current, fileName, width));
    if (outcome === 'left') return;
    if (outcome === 'refused') return showToast(t('assets_noAlbumPermission'), 'warning');
    if (outcome === 'failed') return showToast(t('assets_saveImageFail'), 'warning');
    showToast(t('assets_saveImageSuccess'), 'success');
    onDone();
  }

  async function share() {
    const capture = poster.current && capturePoster(poster.current, width).catch(() => null);
    const image = capture && (await blockPageWhile(capture));
    const outcome = image ? await shareImage(image, fileName) : 'unavailable';
    if (outcome === 'shared') onDone();
    if (outcome === 'unavailable') showToast(t(failed), 'warning');
  }

  return { poster, save, share };
}
