import { useRef } from 'react';
import { push, usePage } from '@/navigation';
import { vibrate } from '@/platform/haptics';
import { pickPhoto } from '@/platform/images';
import { readQrFromPhoto } from '@/platform/qrCodes';
import { l10nTranslate } from '@/texts';
import { blockPageWhile } from '@/ui-kit/LoadingOverlay/blockPageWhile';
import { showToast } from '@/ui-kit/Toast/showToast';
import { CameraProblemMessage } from '../camera/CameraProblemMessage';
import { ScannerView } from '../camera/ScannerView';
import { useCodeScanner } from '../camera/useCodeScanner';

const VIBRATION_MS = 10;

/**
 * Lets the user pick a photo, and returns the text of the QR code in it. Returns null if they
 * cancel. If no code is found, shows a toast and returns null.
 */
async function readCodeFromAlbum(): Promise<string | null> {
  const photo = await pickPhoto();
  if (!photo) return null;
  const { text, problem } = await blockPageWhile(
    readQrFromPhoto(photo).then(
      (text) => ({ text: text || null, problem: 'assets_qrcodeInvalid' }),
      () => ({ text: null, problem: 'assets_userSelectPhotoError' }),
    ),
  );
  if (text === null) showToast(l10nTranslate(problem));
  return text;
}

/**
 * Scans a QR code with the camera or from a photo. Closes with the text of the first code, which
 * isn't checked here.
 */
export function ScanScreen() {
  const page = usePage<'/dwScanAddressQRCode'>();
  const video = useRef<HTMLVideoElement>(null);
  const scanWindow = useRef<HTMLDivElement>(null);

  function finish(text: string) {
    void vibrate(VIBRATION_MS);
    page.close(text);
  }

  async function scanPhoto() {
    const text = await readCodeFromAlbum();
    if (text !== null) finish(text);
  }

  const { problem, tryAgain } = useCodeScanner(video, scanWindow, finish);
  return (
    <ScannerView
      video={video}
      scanWindow={scanWindow}
      problemMessage={problem && <CameraProblemMessage problem={problem} onRetry={tryAgain} />}
      onMyCode={() => push('/depositTabScreen', { initialType: 'internalTransfer' })}
      onPhoto={scanPhoto}
    />
  );
}
