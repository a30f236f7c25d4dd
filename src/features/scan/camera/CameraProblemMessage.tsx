/*
 * Shows a message over the camera area for a given scan problem, with a retry button and, where it
 * can help, a button to the app settings. It keeps no state: the caller supplies the problem and
 * decides what a retry does.
 */
import { CameraOff } from 'lucide-react';
import { canOpenAppSettings, openAppSettings } from '@/platform/appSettings';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { Icon } from '@/ui-kit/Icon';
import type { ScanProblem } from './scanWithCamera';

/**
 * The `Record` type makes the compiler demand a text key for each problem, so a new kind of
 * `ScanProblem` can't be left without a message.
 */
const TEXTS: Record<ScanProblem, string> = {
  refused: 'assets_cameraRefused',
  missing: 'assets_cameraMissing',
  busy: 'assets_cameraBusy',
  insecure: 'assets_cameraInsecure',
  failed: 'assets_scanFailed',
};

interface CameraProblemMessageProps {
  readonly problem: ScanProblem;
  onRetry(): void;
}

/** Explains why there is no camera picture, and offers what the user can do about it. */
export function CameraProblemMessage({ problem, onRetry }: CameraProblemMessageProps) {
  const t = useText();
  // Settings can only help when access was refused, and only where the platform can open them. In
  // the other cases, retrying is the only button.
  const canAllow = problem === 'refused' && canOpenAppSettings();
  return (
    <div className="absolute inset-0 flex flex-col items-center justify-center gap-4 p-6 text-center">
      <Icon icon={CameraOff} size={40} className="text-tertiary" />
      <p className="text-14 text-secondary">{t(TEXTS[problem])}</p>
      <div className="flex gap-3">
        {canAllow && (
          <Button
            label={t('common_goToSettings')}
            kind="tonal"
            size="medium"
            fit="loose"
            onClick={openAppSettings}
          />
        )}
        <Button label={t('assets_retry')} size="medium" fit="loose" onClick={onRetry} />
      </div>
    </div>
  );
}
