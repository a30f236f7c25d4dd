import { lookUp } from '@/data/sending';
import { l10nTranslate } from '@/texts';

/** Only that browser shows whether it is signed in. */
export const findBrowserSignIn = lookUp('browserSignIn', {
  title: () => l10nTranslate('authentication_scanConfirmLogin'),
  find: null,
});
