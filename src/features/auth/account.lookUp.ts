import { defineLookUp } from '@/data/sending';
import { l10nTranslate } from '@/texts';
import { type Account, loginNameOf } from './account/Account';
import { isRegistered } from './authRequests';

/**
 * Checks whether the account exists. If it does, the registration went through and the user can
 * sign in, even if the response with the session token was lost.
 */
export const registrationLookUp = defineLookUp('registration', {
  title: (account) => `${l10nTranslate('sending_registration')} ${loginNameOf(account)}`,
  successText: () => l10nTranslate('authentication_registeredSignIn'),
  unknownText: () => l10nTranslate('authentication_registrationUnknown'),
  async find(account: Account) {
    const exists = await isRegistered(account);
    if (exists === null) throw new Error('Checking whether the account exists failed');
    return exists;
  },
});

/** No record shows which password is valid. The user finds out by signing in. */
export const passwordResetLookUp = defineLookUp('passwordReset', {
  title: (reset: { readonly account: string } | null) =>
    `${l10nTranslate('sending_passwordReset')} ${reset?.account ?? ''}`.trim(),
  find: null,
  unknownText: () => l10nTranslate('authentication_newPasswordUnknown'),
});
