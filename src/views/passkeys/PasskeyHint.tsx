import { shellPlatform } from '@/platform/shell';
import { useText } from '@/texts';
import { TipsBar } from '@/ui-kit/TipsBar/TipsBar';

/** On Android passkeys come from Google's services, which not every phone has. */
export function PasskeyHint() {
  const t = useText();
  if (shellPlatform() !== 'android') return null;
  return (
    <TipsBar>
      {t('mine_passkeyEnsureGsmEnable')} <span className="text-accent">{t('mine_passkeyGps')}</span>
    </TipsBar>
  );
}
