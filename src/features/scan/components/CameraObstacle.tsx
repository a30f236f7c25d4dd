/*
 * Turns a camera problem into a sentence and one or two buttons. The problem selects a text key
 * from a table, the translator makes words of it, and the retry button hands control back to the
 * parent through onRetry. No state is kept here, so the message stays for as long as the parent
 * renders it.
 */
import { CameraOff } from 'lucide-react';
import { canOpenAppSettings, openAppSettings } from '@/platform/appSettings';
import { useText } from '@/texts';
import { Icon } from '@/ui-kit/Icon';
import type { ScanProblem } from '../camera/scanWithCamera';

/**
 * The Record type demands a key for each ScanProblem, so a new problem doesn't compile until it
 * has a text here.
 */
const TEXTS: Record<ScanProblem, string> = {
  refused: 'assets_cameraRefused',
  missing: 'assets_cameraMissing',
  busy: 'assets_cameraBusy',
  insecure: 'assets_cameraInsecure',
  failed: 'assets_scanFailed',
};

/** Says why the camera shows nothing, and what the user can do about it. */
export function CameraObstacle({
  problem,
  onRetry,
}: {
  readonly problem: ScanProblem;
  readonly onRetry: () => void;
}) {
  const t = useText();
  const button = 'h-11 rounded-full px-6 font-medium text-14';
  return (
    <div className="absolute inset-0 flex flex-col items-center justify-center gap-4 p-6 text-center">
      <Icon icon={CameraOff} size={40} className="text-tertiary" />
      <p className="text-14 text-secondary">{t(TEXTS[problem])}</p>
      <div className="flex gap-3">
        {problem === 'refused' && canOpenAppSettings() && (
          <button type="button" onClick={openAppSettings} className={`bg-fill ${button}`}>
            {t('common_goToSettings')}
          </button>
        )}
        <button type="button" onClick={onRetry} className={`bg-strong text-on-strong ${button}`}>
          {t('assets_retry')}
        </button>
      </div>
    </div>
  );
}
