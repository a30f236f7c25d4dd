import { protectionOf } from '@/data/security';
import { lookUp, titleWith } from '@/data/sending';
import { fitsMask } from '@/lib/text/fitsMask';
import { go, push } from '@/navigation';
import { forgetPasswordVerifier, forgetTypedAccount, refreshSignedInUser } from '@/session';
import { l10nTranslate } from '@/texts';
import { forgetKey } from '../authenticator/keptKey';
import { forgetChoicesOf } from '../deletion/forgetChoicesOf';

/** What shall hold of an account. Only what is named is looked at. */
interface Wanted {
  readonly email?: string;
  readonly mobile?: string;
  /** The address or number that one of these replaces, as it was told. */
  readonly before?: string | null;
  readonly hasAuthenticator?: boolean;
  readonly checksMobile?: boolean;
  /** What the page that changes it is called: the key of its title. */
  readonly shown?: string;
}

/** The exchange may tell them in masked form: then the old one and the new one can look alike. */
function isShownAs(shown: string | null, wanted: string, before: string | null = null): boolean {
  const told = shown ?? '';
  const isLike = fitsMask(wanted, told);
  if (isLike && told.includes('*') && before && fitsMask(before, told)) {
    throw new Error('protection unknown');
  }
  return isLike;
}

const inCentre = {
  openRecords: () => push('/securityHome'),
  unknown: () => l10nTranslate('security_unknownTips'),
};

/** A change of how the account is protected: the exchange tells with the user what holds now. */
export const findProtection = lookUp('protection', {
  ...inCentre,
  title: ({ email, mobile, shown = 'mine_securityAccount' }: Wanted) =>
    titleWith(l10nTranslate(shown), email, mobile),
  async find({ email, mobile, before, hasAuthenticator, checksMobile }) {
    const { data: user } = await refreshSignedInUser();
    if (!user) throw new Error('protection unknown');
    const now = protectionOf(user);
    return (
      (email === undefined || isShownAs(now.email, email, before)) &&
      (mobile === undefined || isShownAs(now.mobile, mobile, before)) &&
      (hasAuthenticator === undefined || now.hasAuthenticator === hasAuthenticator) &&
      (checksMobile === undefined || now.checksMobile === checksMobile)
    );
  },
});

/** Nobody can ask which password holds: the next sign-in tells. */
export const findNewPassword = lookUp('newPassword', {
  title: () => l10nTranslate('mine_secureModifyPassword'),
  find: null,
  unknown({ uid }: { readonly uid: string | null }) {
    // He may be a guest by then, and come back without a new sign-in.
    void forgetPasswordVerifier(uid);
    return l10nTranslate('security_passwordUnknown');
  },
});

/** The exchange tells that there is an authenticator, not which. */
export const findNewAuthenticator = lookUp('newAuthenticator', {
  title: () => l10nTranslate('mine_secureModifyBindingGa'),
  find: null,
  unknown({ uid = null }: { readonly uid?: string | null }) {
    // Where it counts already, another try with it would be refused, as if the old one still did.
    forgetKey({ uid });
    return l10nTranslate('security_authenticatorUnknown');
  },
});

/** Its session is refused then, as it is when that ends for another reason: the next sign-in tells. */
export const findDeletion = lookUp('accountDeletion', {
  title: () => l10nTranslate('mine_personalDeactivateAccount'),
  find: null,
  placed: () => `${l10nTranslate('security_deleted')}\n${l10nTranslate('security_deletedTips')}`,
  afterwards({ uid }: { readonly uid: string }) {
    forgetChoicesOf(uid);
    // The refused session has led to the sign-in page, where nobody can sign in as who has gone.
    forgetTypedAccount();
    go('/main');
  },
  unknown: () => l10nTranslate('security_deletionUnknown'),
});
