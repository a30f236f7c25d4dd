import { useRef } from 'react';
import { push, usePage } from '@/navigation';
import { readCodeInPhoto } from '@/platform/codes';
import { vibrate } from '@/platform/haptics';
import { pickPhoto } from '@/platform/images';
import { l10nTranslate } from '@/texts';
import { whileLoading } from '@/ui-kit/LoadingOverlay/whileLoading';
import { showToast } from '@/ui-kit/Toast/showToast';
import { CameraObstacle } from '../camera/CameraObstacle';
import { ScannerView } from '../camera/ScannerView';
import { useCodeScanner } from '../camera/useCodeScanner';

const BUZZ_MS = 10;

/** The text of the code in a photo of the user's choice; null, and a word about it, without one. */
async function codeFromAlbum(): Promise<string | null> {
  const photo = await pickPhoto();
  if (!photo) return null;
  const { text, problem } = await whileLoading(
    readCodeInPhoto(photo).then(
      (text) => ({ text: text || null, problem: 'assets_qrcodeInvalid' }),
      () => ({ text: null, problem: 'assets_userSelectPhotoError' }),
    ),
  );
  if (text === null) showToast(l10nTranslate(problem));
  return text;
}

/** Closes with the text of the first code that it sees, whatever it says; without one when left. */
export function ScanScreen() {
  const page = usePage<'/dwScanAddressQRCode'>();
  const video = useRef<HTMLVideoElement>(null);
  const window = useRef<HTMLDivElement>(null);

  function finish(text: string) {
    void vibrate(BUZZ_MS);
    page.close(text);
  }

  async function scanPhoto() {
    const text = await codeFromAlbum();
    if (text !== null) finish(text);
  }

  const { problem, tryAgain } = useCodeScanner(video, window, finish);
  return (
    <ScannerView
      video={video}
      window={window}
      obstacle={problem && <CameraObstacle problem={problem} onRetry={tryAgain} />}
      onMyCode={() => push('/depositTabScreen', { initialType: 'internalTransfer' })}
      onPhoto={scanPhoto}
    />
  );
}
