/*
 * Shows two icon buttons that pass the name of their service to `signInWithService`. That function
 * does everything else, including navigation, so the row keeps no state and doesn't wait for a
 * result. The icons have no text, so `aria-label` gives the buttons their names.
 */
import { useText } from '@/texts';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { GoogleMark, TelegramMark } from '@/views/auth';
import { signInWithService } from './signInWithService';

/** Buttons to sign in with Google or Telegram. */
export function ThirdPartySignInRow() {
  const t = useText();
  return (
    <div className="flex items-center justify-center gap-3 py-6">
      <span className="text-14 text-secondary">{t('authentication_loginOtherMethods')}</span>
      <PressableSurface
        aria-label="Google"
        onClick={() => signInWithService('google')}
        className="rounded-full"
      >
        <GoogleMark />
      </PressableSurface>
      <PressableSurface
        aria-label="Telegram"
        onClick={() => signInWithService('telegram')}
        className="rounded-full"
      >
        <TelegramMark />
      </PressableSurface>
    </div>
  );
}
