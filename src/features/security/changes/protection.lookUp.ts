import { verificationMethodsOf } from '@/data/security';
import { defineLookUp, titleWith } from '@/data/sending';
import { fitsMask } from '@/lib/text/fitsMask';
import { go, push } from '@/navigation';
import { forgetPasswordVerifier, forgetTypedAccount, refreshSignedInUser } from '@/session';
import { l10nTranslate } from '@/texts';
import { deleteAuthenticatorKey } from '../authenticator/storedAuthenticatorKey';
import { deleteLocalDataOf } from '../deletion/deleteLocalDataOf';

/** Expected state of the account after the change. Only the fields that are set are compared. */
interface ExpectedProtection {
  readonly email?: string;
  readonly mobile?: string;
  /** The previous email address or phone number, as the exchange sent it. */
  readonly before?: string | null;
  readonly hasAuthenticator?: boolean;
  readonly checksMobile?: boolean;
  /** Text key for the title of the change. */
  readonly shown?: string;
}

/**
 * Returns whether the account has the expected email address or phone number. The exchange may send
 * it masked. Throws if the previous one fits the same mask, as the state is unknown then.
 */
function isExpectedContact(
  current: string | null,
  expected: string,
  previous: string | null = null,
): boolean {
  const masked = current ?? '';
  const isExpected = fitsMask(expected, masked);
  if (isExpected && masked.includes('*') && previous && fitsMask(previous, masked)) {
    throw new Error('The masked value fits both the old and the new value');
  }
  return isExpected;
}

/** Finds out from the user's data whether a security setting was changed. */
export const protectionLookUp = defineLookUp('protection', {
  openRecords: () => push('/securityHome'),
  unknownText: () => l10nTranslate('security_unknownTips'),
  title: ({ email, mobile, shown = 'mine_securityAccount' }: ExpectedProtection) =>
    titleWith(l10nTranslate(shown), email, mobile),
  async find({ email, mobile, before, hasAuthenticator, checksMobile }) {
    const { data: user } = await refreshSignedInUser();
    if (!user) throw new Error('Loading the user failed');
    const current = verificationMethodsOf(user);
    return (
      (email === undefined || isExpectedContact(current.email, email, before)) &&
      (mobile === undefined || isExpectedContact(current.mobile, mobile, before)) &&
      (hasAuthenticator === undefined || current.hasAuthenticator === hasAuthenticator) &&
      (checksMobile === undefined || current.checksMobile === checksMobile)
    );
  },
});

/** The exchange doesn't show which password is valid. Only the next sign-in does. */
export const newPasswordLookUp = defineLookUp('newPassword', {
  title: () => l10nTranslate('mine_secureModifyPassword'),
  find: null,
  unknownText({ uid }: { readonly uid: string | null }) {
    // Either password may be valid now, so this phone must not accept the old one any more. The
    // user may be signed out by now, so `uid` tells whose verifier to delete.
    void forgetPasswordVerifier(uid);
    return l10nTranslate('security_passwordUnknown');
  },
});

/** The exchange shows whether the account has an authenticator, but not which one. */
export const newAuthenticatorLookUp = defineLookUp('newAuthenticator', {
  title: () => l10nTranslate('mine_secureModifyBindingGa'),
  find: null,
  unknownText({ uid = null }: { readonly uid?: string | null }) {
    // If the exchange has already linked this key, it would refuse another attempt with it, and
    // users would think that their old authenticator is still valid.
    deleteAuthenticatorKey({ uid });
    return l10nTranslate('security_authenticatorUnknown');
  },
});

/**
 * The exchange rejects the session of a deleted account, but also any expired one. Only the next
 * sign-in shows the difference.
 */
export const accountDeletionLookUp = defineLookUp('accountDeletion', {
  title: () => l10nTranslate('mine_personalDeactivateAccount'),
  find: null,
  successText: () =>
    `${l10nTranslate('security_deleted')}\n${l10nTranslate('security_deletedTips')}`,
  afterwards({ uid }: { readonly uid: string }) {
    deleteLocalDataOf(uid);
    // The rejected session has opened the sign-in page, but the deleted account can't sign in.
    forgetTypedAccount();
    go('/main');
  },
  unknownText: () => l10nTranslate('security_deletionUnknown'),
});
