import { displayCurrency } from '@/data/assets/display';
import { watchFiatRates } from '@/data/markets';
import { l10nTranslate, watchLocale } from '@/texts';
import { theme } from '@/ui-kit/theme';
import type { WindowAppearance } from '@/windowPage/protocol';
import { fallColour, riseColour } from './tickerPayload';

/** Returns the texts and colours of the window, in the app's current language and theme. */
export const windowAppearance = (): WindowAppearance => ({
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
  isDark: theme.getState().colourScheme === 'dark',
  riseColor: riseColour(),
  fallColor: fallColour(),
});

/**
 * Calls the listener when the language, theme, currency or an exchange rate changes. Returns the
 * function that stops this.
 */
export function watchAppearance(listener: () => void): () => void {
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
