import { go } from '@/navigation';
import {
  type ApiResult,
  failure,
  type RequestSession,
  refusesSession,
  responseIsSuccess,
} from '@/net/http';
import { secureStore } from '@/platform/secureStorage';
import { l10nTranslate } from '@/texts';
import { HasGone } from '@/ui-kit/LoadingOverlay/whileLoading';
import { watchPlace } from '@/ui-kit/overlays/watchPlace';
import { accountFlow } from './accountFlow';
import { accountToSave } from './accountToSave';
import { cancelLeaving, cancelLeavingWhenAlive } from './leaving';
import { type LoginPrefill, renameInForms } from './loginPrefill';
import { fetchUserInfo } from './queries';
import type { UserInfo } from './readUserInfo';
import {
  isSaved,
  nextCredentialGeneration,
  passwordVerifierKey,
  type SavedAccount,
  saveActiveAccount,
  savedAccount,
  savedAccounts,
} from './savedAccounts';
import {
  beginSession,
  type Credential,
  currentSession,
  isCurrent,
  isSignedIn,
  replaceUser,
} from './session';

type UserResult = ApiResult<UserInfo>;

const loadError = () => failure('-1', l10nTranslate('common_loadError'));

let latestAttempt = 0;

/**
 * Asks the exchange whose token this is. The session in force stays as it is, also for who has gone on to
 * something else: nobody finds himself in another account there.
 */
async function identify(candidate: Omit<RequestSession, 'sessionGeneration'>): Promise<UserResult> {
  const attempt = ++latestAttempt;
  const session = currentSession();
  const { sessionGeneration } = session;
  const isHere = watchPlace();
  const result = await fetchUserInfo({ ...candidate, sessionGeneration });
  if (!isHere()) throw new HasGone();
  return attempt === latestAttempt && isCurrent(session) ? result : loadError();
}

function withUser(result: UserResult): UserResult {
  if (!responseIsSuccess(result)) return failure(result.code, result.msg);
  return result.data?.id
    ? result
    : failure('-1', l10nTranslate('authentication_getUserInfoFailed'));
}

/**
 * A sign-in to an account that isn't saved here forgets the saved ones, unless it was to be added:
 * also where only the user who began that is known, after a reload of the sign-in page.
 * Ends when the device has kept the account: a reload right after finds the user signed in.
 */
function enter(
  credential: Credential,
  user: UserInfo,
  { isKept, typed }: { readonly isKept: boolean; readonly typed?: LoginPrefill | undefined },
): Promise<boolean> {
  cancelLeaving([credential]);
  const joins =
    accountFlow.getState().isAdding || isSignedIn(currentSession()) || savedAccount(credential.uid);
  const kept = saveActiveAccount(
    accountToSave(credential, user, typed),
    joins ? savedAccounts() : [],
  );
  // The pages that the last user had open hold what only that user may see.
  if (isSignedIn(currentSession())) go('/main');
  beginSession(credential, user, { isKept });
  return kept;
}

/**
 * The end of every way to sign in: makes the token that the exchange has issued the session.
 * `typed` is the account as the user entered it, if they did.
 */
export async function completeSignIn(token: string, typed?: LoginPrefill): Promise<UserResult> {
  const result = withUser(await identify({ token, uid: null, credentialGeneration: 0 }));
  const user = result.data;
  if (user?.id) {
    // The password may have been reset since: whoever has typed it leaves a new one right after.
    void secureStore().remove(passwordVerifierKey(user.id));
    await enter({ uid: user.id, token, credentialGeneration: nextCredentialGeneration() }, user, {
      isKept: false,
      typed,
    });
  }
  return result;
}

/** Whether the exchange knows a token as that of a session: for a sign-in whose answer is lost. */
export async function isSessionOpen(token: string): Promise<boolean> {
  const { sessionGeneration } = currentSession();
  const candidate = { token, uid: null, credentialGeneration: 0, sessionGeneration };
  return responseIsSuccess(await fetchUserInfo(candidate));
}

/**
 * Takes up a saved account once the exchange has confirmed that its token is still good. A refusal may name the user
 * all the same. A success without one is none, and an answer: the token is of no use any more.
 */
export async function signInToSaved(account: SavedAccount): Promise<UserResult> {
  const { uid, token, credentialGeneration } = account;
  const result = await identify({ uid, token, credentialGeneration });
  if (!responseIsSuccess(result) || !result.data?.id) return { ...result, data: null };
  if (result.data.id !== uid || !isSaved(account)) return loadError();
  await enter(account, result.data, { isKept: true });
  return result;
}

/** Requests are numbered as they begin: what is known gives way to newer ones only. */
let lastBegun = 0;
let lastKnown = 0;

/** Fetches the user's information again, before a decision that depends on it or after a change. */
export async function refreshSignedInUser(): Promise<UserResult> {
  const session = currentSession();
  if (!isSignedIn(session)) return loadError();
  const number = ++lastBegun;
  const result = withUser(await fetchUserInfo(session));
  // That it was refused is worth knowing also for who has ended the session.
  if (!isCurrent(session)) return refusesSession(result) ? result : loadError();
  if (!result.data) return result;
  if (result.data.id !== session.uid) return loadError();
  if (number < lastKnown) return result;
  lastKnown = number;
  cancelLeavingWhenAlive(savedAccounts());
  renameInForms(session.user, result.data);
  replaceUser(result.data);
  saveCurrentAccount();
  return result;
}

/** Brings the entry of the signed-in account up to date, its balance included; one forgotten since stays so. */
export function saveCurrentAccount() {
  const session = currentSession();
  if (!isSignedIn(session) || !isSaved(session)) return;
  saveActiveAccount(accountToSave(session, session.user), savedAccounts());
}
