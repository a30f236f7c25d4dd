import { useText } from '@/texts';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { GoogleMark, TelegramMark } from './serviceMarks';
import { signInByGoogle, signInByTelegram } from './signInOutside';

/** Under the forms: the other ways in. */
export function OutsideSignInRow() {
  const t = useText();
  return (
    <div className="flex items-center justify-center gap-3 py-6">
      <span className="text-14 text-secondary">{t('authentication_loginOtherMethods')}</span>
      <PressableSurface aria-label="Google" onClick={signInByGoogle} className="rounded-full">
        <GoogleMark />
      </PressableSurface>
      <PressableSurface aria-label="Telegram" onClick={signInByTelegram} className="rounded-full">
        <TelegramMark />
      </PressableSurface>
    </div>
  );
}
