import { nameOutcome } from '@/data/sending';
import { withinTime } from '@/lib/withinTime';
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
import { showLoading } from '@/ui-kit/LoadingOverlay/showLoading';
import { HasGone } from '@/ui-kit/LoadingOverlay/whileLoading';
import { watchPlace } from '@/ui-kit/overlays/watchPlace';
import { showToast } from '@/ui-kit/Toast/showToast';
import {
  type VerificationFields,
  type VerificationItem,
  verifySecurity,
} from '@/views/security/verification';
import { type Account, addressOf } from '../account/Account';

/** What the user has typed, and the device remembers. */
interface Typed {
  readonly account: Account;
  readonly passwordVerifier: Promise<string | null>;
}

const PATIENCE_MS = 500;

type Issued = ApiResult<{ readonly token: string }>;

interface Entered {
  readonly account: Account;
  readonly password: string;
  /** The codes open the account. */
  readonly isNew?: boolean;
}

/** Asks for the codes, and signs in with the token that the exchange issues for them. */
export async function signInWithCodes(
  items: readonly VerificationItem[],
  submit: (codes: VerificationFields) => Promise<Issued>,
  { account, password, isNew = false }: Entered,
): Promise<boolean> {
  const isHere = watchPlace();
  // It is there before the user has found the code.
  const typed = { account, passwordVerifier: makePasswordVerifier(password) };
  const accepted = await verifySecurity({ items, submit });
  if (!accepted) return false;
  // Who has left signs in when he wants to; that there is an account now he hears.
  if (!isHere()) return isNew && signInWithToken('', typed);
  const token = accepted.data?.token;
  // The account is there: to open or link it once more would be refused.
  if (token === '') popBackTo('/login');
  return (isNew ? signInToNew : signInWithToken)(token, typed);
}

/**
 * Ends every way to sign in: `token` is what the exchange has issued for it. A code is good for one
 * token only, so what can still fail, loading the user, is tried again by itself.
 */
export async function signInWithToken(
  token: string | null | undefined,
  typed?: Typed,
): Promise<boolean> {
  if (!token) {
    // The account is there, its session was lost on the way.
    const isThere = token === '' && typed;
    showToast(
      isThere
        ? nameOutcome(addressOf(typed.account), l10nTranslate('authentication_registeredSignIn'))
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
    // It is there by now, or takes a busy phone seconds: a reload would find the sign-in page again.
    const stored = storePasswordVerifier(typed.passwordVerifier);
    await withinTime(stored, PATIENCE_MS).catch(() => {});
  }
  return true;
}

/** The same for an account that has just been opened: also who leaves meanwhile hears that it is there. */
export const signInToNew: typeof signInWithToken = (token, typed) =>
  signInWithToken(token, typed).catch((error) => {
    if (error instanceof HasGone) return signInWithToken('', typed);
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

/** Leaves the sign-in pages for the one on which they were opened. */
export function finishSignIn() {
  returnToPageBefore('/login');
  showToast(l10nTranslate('authentication_loginSuccess'));
}
