import { expireSavedToken, sameCredential } from './savedAccounts';
import { currentSession, endSession, isSignedIn } from './session';

/**
 * The exchange has refused a request's credential. Answers whether that was the session's own: an
 * answer to an earlier session, or to a saved account that was tried out, leaves it untouched.
 */
export function expireSessionCredential(
  credentialGeneration: number,
  token: string,
  uid: string,
): boolean {
  const refused = { uid, token, credentialGeneration };
  const session = currentSession();
  expireSavedToken(refused);
  if (!isSignedIn(session) || !sameCredential(session, refused)) return false;
  endSession();
  return true;
}

/** The exchange has ended the session that a request was sent in. */
export function expireSession(sessionGeneration: number, token: string) {
  const session = currentSession();
  if (!isSignedIn(session) || session.sessionGeneration !== sessionGeneration) return;
  expireSessionCredential(session.credentialGeneration, token, session.uid);
}
