import { lookUp } from '@/data/sending';
import { l10nTranslate } from '@/texts';
import { type Account, addressOf } from './account/Account';
import { isRegistered } from './queries';

/** Whoever is registered can sign in, also if the answer that would have done it is lost. */
export const findRegistration = lookUp('registration', {
  title: (account) => `${l10nTranslate('sending_registration')} ${addressOf(account)}`,
  placed: () => l10nTranslate('authentication_registeredSignIn'),
  unknown: () => l10nTranslate('authentication_registrationUnknown'),
  async find(account: Account) {
    const isKnown = await isRegistered(account);
    if (isKnown === null) throw new Error('registration unknown');
    return isKnown;
  },
});

/** Only a sign-in tells which password holds. */
export const findPasswordReset = lookUp('passwordReset', {
  title: (wanted: { readonly account: string } | null) =>
    `${l10nTranslate('sending_passwordReset')} ${wanted?.account ?? ''}`.trim(),
  find: null,
  unknown: () => l10nTranslate('authentication_newPasswordUnknown'),
});
