/*
 * Offers Google and Telegram below the forms as other ways to sign in. The row keeps no state: a
 * press passes the name of the service to `signInOutside`, which does the rest. The labels give
 * the buttons names for screen readers.
 */
import { useText } from '@/texts';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { GoogleMark, TelegramMark } from '@/views/auth';
import { signInOutside } from './signInOutside';

/** Under the forms: the other ways in. */
export function OutsideSignInRow() {
  const t = useText();
  return (
    <div className="flex items-center justify-center gap-3 py-6">
      <span className="text-14 text-secondary">{t('authentication_loginOtherMethods')}</span>
      <PressableSurface
        aria-label="Google"
        onClick={() => signInOutside('google')}
        className="rounded-full"
      >
        <GoogleMark />
      </PressableSurface>
      <PressableSurface
        aria-label="Telegram"
        onClick={() => signInOutside('telegram')}
        className="rounded-full"
      >
        <TelegramMark />
      </PressableSurface>
    </div>
  );
}
