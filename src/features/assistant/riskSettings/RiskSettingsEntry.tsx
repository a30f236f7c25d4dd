/*
 * Puts the risk settings behind a sign-in, since the preference is requested with the user's own
 * uid. The session state is read by a hook on render, and the tap handler picks its branch from
 * that value. The sheet's promise isn't awaited, so nothing here depends on how it closes.
 */
import { SlidersHorizontal } from 'lucide-react';
import { useIsSignedIn } from '@/session';
import { useText } from '@/texts';
import { EndArrow, Icon } from '@/ui-kit/Icon';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { useOpenSignIn } from '../input/useOpenSignIn';
import { openRiskSettings } from './openRiskSettings';

/** Button that opens the risk settings, or the sign-in page if the user isn't signed in. */
export function RiskSettingsEntry() {
  const t = useText();
  const isSignedIn = useIsSignedIn();
  const openSignIn = useOpenSignIn();
  return (
    <PressableSurface
      onClick={() => (isSignedIn ? void openRiskSettings() : openSignIn())}
      className="mt-4 flex min-h-11 w-full items-center gap-2 rounded-lg text-start font-semibold text-14"
    >
      <Icon icon={SlidersHorizontal} size={20} className="shrink-0 text-secondary" />
      <span className="line-clamp-2 min-w-0 flex-1">{t('ai_preferences')}</span>
      <EndArrow size={20} className="text-tertiary" />
    </PressableSurface>
  );
}
