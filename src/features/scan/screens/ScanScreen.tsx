import { useRef, useState } from 'react';
import { push, usePage } from '@/navigation';
import { readCodeInPhoto } from '@/platform/codes';
import { vibrate } from '@/platform/haptics';
import { pickPhoto } from '@/platform/images';
import { useText } from '@/texts';
import { useCodeScanner } from '../camera/useCodeScanner';
import { CameraObstacle } from '../components/CameraObstacle';
import { ScannerView } from '../components/ScannerView';

const BUZZ_MS = 10;

/** Closes with the text of the first code that it sees, whatever it says; without one when left. */
export function ScanScreen() {
  const t = useText();
  const page = usePage();
  const video = useRef<HTMLVideoElement>(null);
  const window = useRef<HTMLDivElement>(null);
  const [isBusy, setBusy] = useState(false);
  const [notice, setNotice] = useState('');

  function finish(text: string) {
    vibrate(BUZZ_MS);
    page.close(text);
  }

  async function scanPhoto() {
    const photo = await pickPhoto();
    if (!photo) return;
    setNotice('');
    setBusy(true);
    try {
      const text = await readCodeInPhoto(photo);
      if (text) finish(text);
      else setNotice(t('assets_qrcodeInvalid'));
    } catch {
      setNotice(t('assets_userSelectPhotoError'));
    }
    setBusy(false);
  }

  const { problem, tryAgain } = useCodeScanner(video, window, finish);
  return (
    <ScannerView
      video={video}
      window={window}
      isBusy={isBusy}
      obstacle={problem && <CameraObstacle problem={problem} onRetry={tryAgain} />}
      notice={notice}
      onLeave={() => page.close()}
      onMyCode={() => push('/depositTabScreen', { initialType: 'internalTransfer' })}
      onPhoto={scanPhoto}
    />
  );
}
