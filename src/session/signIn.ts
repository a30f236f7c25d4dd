import { go } from '@/navigation';
import {
  type ApiResult,
  failure,
  isSessionRefused,
  type RequestSession,
  responseIsSuccess,
} from '@/net/http';
import { secureStore } from '@/platform/secureStorage';
import { l10nTranslate } from '@/texts';
import { UserLeftError } from '@/ui-kit/LoadingOverlay/blockPageWhile';
import { createStillHereCheck } from '@/ui-kit/overlays/createStillHereCheck';
import { accountChange } from './accountChange';
import { createSavedAccount } from './createSavedAccount';
import { type LoginPrefill, updateSignInForm } from './loginPrefill';
import { fetchUserInfo } from './queries';
import type { UserInfo } from './readUserInfo';
import {
  findSavedAccount,
  isCredentialSaved,
  nextCredentialGeneration,
  passwordVerifierKey,
  type SavedAccount,
  saveActiveAccount,
  savedAccounts,
} from './savedAccounts';
import {
  beginSession,
  type Credential,
  currentSession,
  isCurrentSession,
  isSignedIn,
  replaceUser,
} from './session';
import { clearFailedSignOut, clearSignOutPending } from './signOutPending';

type UserResult = ApiResult<UserInfo>;

const createLoadError = () => failure('-1', l10nTranslate('common_loadError'));

let latestAttempt = 0;

/**
 * Fetches the user whom the token belongs to. Doesn't change the current session, and throws
 * `UserLeftError` if the user has left the page: they must not be switched to another account
 * while they do something else.
 */
async function identify(candidate: Omit<RequestSession, 'sessionGeneration'>): Promise<UserResult> {
  const attempt = ++latestAttempt;
  const session = currentSession();
  const { sessionGeneration } = session;
  const isStillHere = createStillHereCheck();
  const result = await fetchUserInfo({ ...candidate, sessionGeneration });
  if (!isStillHere()) throw new UserLeftError();
  return attempt === latestAttempt && isCurrentSession(session) ? result : createLoadError();
}

function requireUser(result: UserResult): UserResult {
  if (!responseIsSuccess(result)) return failure(result.code, result.msg);
  return result.data?.id
    ? result
    : failure('-1', l10nTranslate('authentication_getUserInfoFailed'));
}

/**
 * Starts the session and saves the account. If the account is new on this device, it replaces all
 * saved ones, unless the user is adding it. A reload of the sign-in page loses `isAdding`, but
 * restores the previous session, so a sign-in during a session also adds the account. Resolves when
 * the account is stored, so that the user is still signed in if they reload immediately.
 */
function startSession(
  credential: Credential,
  user: UserInfo,
  {
    isRestored,
    typedAccount,
  }: { readonly isRestored: boolean; readonly typedAccount?: LoginPrefill | undefined },
): Promise<boolean> {
  clearSignOutPending([credential]);
  const keepsOthers =
    accountChange.getState().isAdding ||
    isSignedIn(currentSession()) ||
    findSavedAccount(credential.uid);
  const saving = saveActiveAccount(
    createSavedAccount(credential, user, typedAccount),
    keepsOthers ? savedAccounts() : [],
  );
  // The last user's open pages contain private data.
  if (isSignedIn(currentSession())) go('/main');
  beginSession(credential, user, { isRestored });
  return saving;
}

/**
 * Last step of every kind of sign-in: starts a session with the token that the exchange has issued.
 * `typedAccount` is the account as the user has entered it, if they have.
 */
export async function completeSignIn(
  token: string,
  typedAccount?: LoginPrefill,
): Promise<UserResult> {
  const result = requireUser(await identify({ token, uid: null, credentialGeneration: 0 }));
  const user = result.data;
  if (user?.id) {
    // The password may have been reset. If the user has typed it, the caller stores a new verifier
    // right after this.
    void secureStore().remove(passwordVerifierKey(user.id));
    await startSession(
      { uid: user.id, token, credentialGeneration: nextCredentialGeneration() },
      user,
      {
        isRestored: false,
        typedAccount,
      },
    );
  }
  return result;
}

/**
 * Returns whether the exchange accepts the token. Used to check whether a sign-in without a
 * response went through.
 */
export async function isTokenValid(token: string): Promise<boolean> {
  const { sessionGeneration } = currentSession();
  const candidate = { token, uid: null, credentialGeneration: 0, sessionGeneration };
  return responseIsSuccess(await fetchUserInfo(candidate));
}

/**
 * Switches to a saved account if the exchange still accepts its token. `data` is null if it
 * doesn't. A refusal can contain a user, too, and a success without a user means that the token is
 * no longer valid.
 */
export async function signInToSaved(account: SavedAccount): Promise<UserResult> {
  const { uid, token, credentialGeneration } = account;
  const result = await identify({ uid, token, credentialGeneration });
  if (!responseIsSuccess(result) || !result.data?.id) return { ...result, data: null };
  if (result.data.id !== uid || !isCredentialSaved(account)) return createLoadError();
  await startSession(account, result.data, { isRestored: true });
  return result;
}

/**
 * Requests are numbered in the order in which they start, so that a late response doesn't replace
 * newer data.
 */
let lastStarted = 0;
let lastApplied = 0;

/** Reloads the user's profile, after a change or before a decision that depends on it. */
export async function refreshSignedInUser(): Promise<UserResult> {
  const session = currentSession();
  if (!isSignedIn(session)) return createLoadError();
  const requestNumber = ++lastStarted;
  const result = requireUser(await fetchUserInfo(session));
  // Callers that have ended the session need to know that the exchange has rejected it.
  if (!isCurrentSession(session)) return isSessionRefused(result) ? result : createLoadError();
  if (!result.data) return result;
  if (result.data.id !== session.uid) return createLoadError();
  if (requestNumber < lastApplied) return result;
  lastApplied = requestNumber;
  clearFailedSignOut([session, ...savedAccounts()]);
  updateSignInForm(session.user, result.data);
  replaceUser(result.data);
  saveCurrentAccount();
  return result;
}

/**
 * Updates the saved entry of the signed-in account, including its balance. Does nothing if the
 * account was removed meanwhile.
 */
export function saveCurrentAccount() {
  const session = currentSession();
  if (!isSignedIn(session) || !isCredentialSaved(session)) return;
  saveActiveAccount(createSavedAccount(session, session.user), savedAccounts());
}
