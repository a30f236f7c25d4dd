import { joinTitleAndText } from '@/data/sending';
import { withTimeout } from '@/lib/withTimeout';
import { popBackTo, returnToPageBefore } from '@/navigation';
import { type ApiResult, responseIsSuccess } from '@/net/http';
import {
  completeSignIn,
  lastAccount,
  makePasswordVerifier,
  storePasswordVerifier,
} from '@/session';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { UserLeftError } from '@/ui-kit/LoadingOverlay/blockPageWhile';
import { showLoading } from '@/ui-kit/LoadingOverlay/showLoading';
import { createStillHereCheck } from '@/ui-kit/overlays/createStillHereCheck';
import { showToast } from '@/ui-kit/Toast/showToast';
import {
  type VerificationFields,
  type VerificationItem,
  verifySignedOutUser,
} from '@/views/security/verification';
import { type Account, loginNameOf } from '../account/Account';

/** Login data to store on the device once the user is signed in. */
interface Typed {
  readonly account: Account;
  readonly passwordVerifier: Promise<string | null>;
}

const PATIENCE_MS = 500;

type Issued = ApiResult<{ readonly token: string }>;

interface Entered {
  readonly account: Account;
  readonly password: string;
  /** Whether the codes confirm a new account. */
  readonly isNew?: boolean;
}

/**
 * Asks the user for verification codes, and signs in with the token that the exchange returns for
 * them. Returns whether the user is signed in.
 */
export async function signInWithCodes(
  items: readonly VerificationItem[],
  submit: (codes: VerificationFields) => Promise<Issued>,
  { account, password, isNew = false }: Entered,
): Promise<boolean> {
  const isHere = createStillHereCheck();
  // Start now: this is slow, but ready before the user has found the code.
  const typed = { account, passwordVerifier: makePasswordVerifier(password) };
  const accepted = await verifySignedOutUser({ items, submit });
  if (!accepted) return false;
  // Don't sign in users who have left the page. If the account is new, tell them that it exists.
  if (!isHere()) return isNew && signInWithToken('', typed);
  const token = accepted.data?.token;
  // An empty token: the account was created or linked, but its session is missing. Leave the form,
  // as the exchange would refuse a second attempt.
  if (token === '') popBackTo('/login');
  return (isNew ? signInToNewAccount : signInWithToken)(token, typed);
}

/**
 * Last step of every sign-in. `token` is the session token from the exchange, or empty if the
 * account exists but the token was lost. If the user can't be loaded, they can retry without
 * another code, as each code works only once. Returns whether the user is signed in.
 */
export async function signInWithToken(
  token: string | null | undefined,
  typed?: Typed,
): Promise<boolean> {
  if (!token) {
    // The account exists, but the response with its session token was lost.
    const isThere = token === '' && typed;
    showToast(
      isThere
        ? joinTitleAndText(
            loginNameOf(typed.account),
            l10nTranslate('authentication_registeredSignIn'),
          )
        : l10nTranslate('authentication_unknownError'),
    );
    return false;
  }
  const result = await completeSignIn(token, typed?.account).finally(showLoading());
  if (!responseIsSuccess(result)) {
    return (await wantsAnotherTry(result.msg)) && signInWithToken(token, typed);
  }
  if (typed) {
    lastAccount.set(typed.account);
    // The verifier is usually ready by now, but can take seconds on a busy phone. Don't wait that
    // long: until the sign-in page closes, a reload would open it again.
    const stored = storePasswordVerifier(typed.passwordVerifier);
    await withTimeout(stored, PATIENCE_MS).catch(() => {});
  }
  return true;
}

/** Same as `signInWithToken`, but tells users who leave meanwhile that the account exists. */
export const signInToNewAccount: typeof signInWithToken = (token, typed) =>
  signInWithToken(token, typed).catch((error) => {
    if (error instanceof UserLeftError) return signInWithToken('', typed);
    throw error;
  });

const wantsAnotherTry = async (reason: string): Promise<boolean> =>
  (await confirm({
    title: l10nTranslate('authentication_userNotLoaded'),
    message: reason,
    confirmText: l10nTranslate('navigation_retry'),
    cancelText: l10nTranslate('common_cancel'),
    buttonLayout: 'horizontal',
    closesOnTapOutside: false,
  })) === true;

/** Closes the sign-in pages and returns to the page that opened them. */
export function finishSignIn() {
  returnToPageBefore('/login');
  showToast(l10nTranslate('authentication_loginSuccess'));
}
