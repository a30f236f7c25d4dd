import { displayCurrency } from '@/data/assets/display';
import { watchFiatRates } from '@/data/markets';
import { l10nTranslate, watchLocale } from '@/texts';
import { theme } from '@/ui-kit/theme';
import type { WindowLook } from '@/windowPage/protocol';
import { fallColour, riseColour } from './tickerPayload';

/** In the language and the colours that the app has now. */
export const windowLook = (): WindowLook => ({
  addText: l10nTranslate('launch_add'),
  texts: {
    offline: l10nTranslate('floatingWindow_offline'),
    settings: l10nTranslate('launch_settingsOverlayWindow'),
    previous: l10nTranslate('floatingWindow_previous'),
    next: l10nTranslate('floatingWindow_next'),
    one: l10nTranslate('floatingWindow_one'),
    several: l10nTranslate('floatingWindow_several'),
    fold: l10nTranslate('floatingWindow_fold'),
    unfold: l10nTranslate('floatingWindow_unfold'),
    close: l10nTranslate('kit_close'),
    running: l10nTranslate('floatingWindow_running'),
  },
  isRightToLeft: document.documentElement.dir === 'rtl',
  isDark: theme.getState().look === 'dark',
  riseColor: riseColour(),
  fallColor: fallColour(),
});

/** Tells when the window has to look, speak or count in another way. Answers how to stop. */
export function watchLook(listener: () => void): () => void {
  const stops = [
    watchLocale(listener),
    theme.subscribe(listener),
    displayCurrency.subscribe(listener),
    watchFiatRates(listener),
  ];
  return () => {
    for (const stop of stops) stop();
  };
}
