import { useRef } from 'react';
import { capturePoster, savePoster, shareImage } from '@/platform/images';
import { useText } from '@/texts';
import { whileLoading } from '@/ui-kit/LoadingOverlay/whileLoading';
import { showToast } from '@/ui-kit/Toast/showToast';

interface PosterActions {
  readonly fileName: string;
  /** In pixels, for a picture that is to be printed. */
  readonly width?: number | undefined;
  /** The key of what is said when the picture can't be shared. */
  readonly failed?: string;
  /** Called once the picture has gone where it should. */
  readonly onDone: () => void;
}

/** Saves and shares what is drawn under `poster`, and tells the user how that went. */
export function usePosterActions({
  fileName,
  width,
  failed = 'assets_shareFailed',
  onDone,
}: PosterActions) {
  const t = useText();
  const poster = useRef<HTMLDivElement>(null);

  async function save() {
    const outcome = await whileLoading(savePoster(poster.current, fileName, width));
    if (outcome === 'left') return;
    if (outcome === 'refused') return showToast(t('assets_noAlbumPermission'), 'warning');
    if (outcome === 'failed') return showToast(t('assets_saveImageFail'), 'warning');
    showToast(t('assets_saveImageSuccess'), 'success');
    onDone();
  }

  async function share() {
    const picture = poster.current && capturePoster(poster.current, width).catch(() => null);
    const image = picture && (await whileLoading(picture));
    const outcome = image ? await shareImage(image, fileName) : 'unavailable';
    if (outcome === 'shared') onDone();
    if (outcome === 'unavailable') showToast(t(failed), 'warning');
  }

  return { poster, save, share };
}
