import { SlidersHorizontal } from 'lucide-react';
import { useIsSignedIn } from '@/session';
import { useText } from '@/texts';
import { EndArrow, Icon } from '@/ui-kit/Icon';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { useSignIn } from '../input/useSignIn';
import { openRiskSettings } from './openRiskSettings';

/** Leads to how much the assistant's plans may risk; guests to where they sign in. */
export function RiskSettingsEntry() {
  const t = useText();
  const isSignedIn = useIsSignedIn();
  const signIn = useSignIn();
  return (
    <PressableSurface
      onClick={() => (isSignedIn ? void openRiskSettings() : signIn())}
      className="mt-4 flex min-h-11 w-full items-center gap-2 rounded-lg text-start font-semibold text-14"
    >
      <Icon icon={SlidersHorizontal} size={20} className="shrink-0 text-secondary" />
      <span className="line-clamp-2 min-w-0 flex-1">{t('ai_preferences')}</span>
      <EndArrow size={20} className="text-tertiary" />
    </PressableSurface>
  );
}
