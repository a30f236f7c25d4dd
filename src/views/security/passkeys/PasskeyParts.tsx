import { FingerprintPattern } from 'lucide-react';
import { shellPlatform } from '@/platform/shell';
import { useText } from '@/texts';
import { Icon } from '@/ui-kit/Icon';
import { TipsBar } from '@/ui-kit/TipsBar/TipsBar';

/** Android needs Google's services for passkeys, which some phones don't have. */
export function PasskeyHint() {
  const t = useText();
  if (shellPlatform() !== 'android') return null;
  return (
    <TipsBar>
      {t('mine_passkeyEnsureGsmEnable')} <span className="text-accent">{t('mine_passkeyGps')}</span>
    </TipsBar>
  );
}

/** Pulses while the device waits for a fingerprint or face. */
export const PasskeyPicture = ({ waiting }: { readonly waiting: boolean }) => (
  <span
    className={`mx-auto grid size-28 place-items-center rounded-full bg-accent/12 text-accent ${waiting ? 'animate-pulse' : ''}`}
  >
    <Icon icon={FingerprintPattern} size={56} />
  </span>
);
