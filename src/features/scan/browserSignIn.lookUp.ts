import { defineLookUp } from '@/data/sending';
import { l10nTranslate } from '@/texts';

/** The app can't check the outcome: only the browser shows whether the user is signed in there. */
export const browserSignInLookUp = defineLookUp('browserSignIn', {
  title: () => l10nTranslate('authentication_scanConfirmLogin'),
  find: null,
});
