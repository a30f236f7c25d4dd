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
  readonly shareFailedText?: string;
  /** Called after the image was saved or shared. */
  readonly onDone: () => void;
}

/**
 * Returns functions that save and share the element under `posterRef` as an image, and show the
 * user whether it worked.
 */
export function usePosterActions({
  fileName,
  width,
  shareFailedText = 'assets_shareFailed',
  onDone,
}: PosterActions) {
  const t = useText();
  const posterRef = useRef<HTMLDivElement>(null);

  async function save() {
    const outcome = await blockPageWhile(savePoster(posterRef.current, fileName, width));
    if (outcome === 'closed') return;
    if (outcome === 'refused') return showToast(t('assets_noAlbumPermission'), 'warning');
    if (outcome === 'failed') return showToast(t('assets_saveImageFail'), 'warning');
    showToast(t('assets_saveImageSuccess'), 'success');
    onDone();
  }

  async function share() {
    const capture = posterRef.current && capturePoster(posterRef.current, width).catch(() => null);
    const image = capture && (await blockPageWhile(capture));
    const outcome = image ? await shareImage(image, fileName) : 'unavailable';
    if (outcome === 'shared') onDone();
    if (outcome === 'unavailable') showToast(t(shareFailedText), 'warning');
  }

  return { posterRef, save, share };
}
