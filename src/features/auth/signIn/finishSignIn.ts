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
interface LoginToStore {
  readonly account: Account;
  readonly passwordVerifier: Promise<string | null>;
}

const STORE_VERIFIER_TIMEOUT_MS = 500;

type TokenResponse = ApiResult<{ readonly token: string }>;

interface EnteredLogin {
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
  submit: (codes: VerificationFields) => Promise<TokenResponse>,
  { account, password, isNew = false }: EnteredLogin,
): Promise<boolean> {
  const isStillHere = createStillHereCheck();
  // Start now: this is slow, but ready before the user has found the code.
  const login = { account, passwordVerifier: makePasswordVerifier(password) };
  const accepted = await verifySignedOutUser({ items, submit });
  if (!accepted) return false;
  // Don't sign in users who have left the page. If the account is new, tell them that it exists.
  if (!isStillHere()) return isNew && signInWithToken('', login);
  const token = accepted.data?.token;
  // An empty token: the account was created or linked, but its session is missing. Leave the form,
  // as the exchange would refuse a second attempt.
  if (token === '') popBackTo('/login');
  return (isNew ? signInToNewAccount : signInWithToken)(token, login);
}

/**
 * Last step of every sign-in without a passkey. `token` is the session token from the exchange, or
 * empty if the account exists but the token was lost. If the user can't be loaded, they can retry
 * without another code, as each code works only once. Returns whether the user is signed in.
 */
export async function signInWithToken(
  token: string | null | undefined,
  login?: LoginToStore,
): Promise<boolean> {
  if (!token) {
    // The account exists, but the response with its session token was lost.
    const accountExists = token === '' && login;
    showToast(
      accountExists
        ? joinTitleAndText(
            loginNameOf(login.account),
            l10nTranslate('authentication_registeredSignIn'),
          )
        : l10nTranslate('authentication_unknownError'),
    );
    return false;
  }
  const result = await completeSignIn(token, login?.account).finally(showLoading());
  if (!responseIsSuccess(result)) {
    return (await confirmRetry(result.msg)) && signInWithToken(token, login);
  }
  if (login) {
    lastAccount.set(login.account);
    // The verifier is usually ready by now, but can take seconds on a busy phone. Don't wait that
    // long: until the sign-in page closes, a reload would open it again.
    const stored = storePasswordVerifier(login.passwordVerifier);
    await withTimeout(stored, STORE_VERIFIER_TIMEOUT_MS).catch(() => {});
  }
  return true;
}

/** Same as `signInWithToken`, but tells users who leave meanwhile that the account exists. */
export const signInToNewAccount: typeof signInWithToken = (token, login) =>
  signInWithToken(token, login).catch((error) => {
    if (error instanceof UserLeftError) return signInWithToken('', login);
    throw error;
  });

const confirmRetry = async (reason: string): Promise<boolean> =>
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
