import { isRecord } from '@/lib/read';
import { l10nTranslate } from '@/texts';
import { isNetworkOrServerError } from './ApiResult';
import { type RequestSession, sessionPort } from './ports';

const NOTICE_INTERVAL_MS = 15_000;

let showToast: ((text: string) => void) | null = null;
let lastNoticeAt: number | null = null;

/** Sets the function that shows a short message above any page. Called at start-up. */
export const provideToast = (show: (text: string) => void) => {
  showToast = show;
};

/** Returns whether the notice is displayed, so that the caller needn't show a message too. */
function showBlockedNotice(): boolean {
  const now = Date.now();
  if (!showToast || (lastNoticeAt !== null && now - lastNoticeAt < NOTICE_INTERVAL_MS))
    return false;
  lastNoticeAt = now;
  showToast(l10nTranslate('common_waf_block'));
  return true;
}

export type ResponseEnvelope = Readonly<Record<string, unknown>>;

const CREDENTIAL_REFUSED = '10002';
const SESSION_CLOSED = '10018';
const PASSWORD_LEAKED = '10178';
const BLOCKED = '40336';

/** Unlike the codes above, the exchange sends this one as the HTTP status. */
const SESSION_INVALIDATED_STATUS = 10021;

/** Returns whether the exchange no longer accepts the session of the request. */
export const isSessionRefused = ({ code }: { readonly code: string }) =>
  ['401', CREDENTIAL_REFUSED, SESSION_CLOSED, String(SESSION_INVALIDATED_STATUS)].includes(code);

/** A late response to an earlier session must not affect the current one. */
function isCurrentSession({ sessionGeneration, token }: RequestSession): boolean {
  const current = sessionPort().current();
  return (
    sessionGeneration > 0 &&
    sessionGeneration === current.sessionGeneration &&
    (token ?? '') === (current.token ?? '')
  );
}

/** A new token that is being tested doesn't belong to a user yet, so nothing can expire. */
function expireCredential({ token, uid, credentialGeneration }: RequestSession) {
  if (!token || !uid) return;
  const session = sessionPort();
  if (session.expireSessionCredential(credentialGeneration, token, uid)) session.goToLogin();
}

const withoutMessage = (envelope: ResponseEnvelope): ResponseEnvelope => ({ ...envelope, msg: '' });

/** Some responses contain the code only in `status`. */
function handleBlocked(envelope: ResponseEnvelope): ResponseEnvelope {
  const blocked = { ...envelope, code: BLOCKED };
  return showBlockedNotice() ? withoutMessage(blocked) : blocked;
}

/**
 * Returns whether a dialog or a notice informs the user, instead of the usual message. If several
 * requests in a row are blocked, the notice replaces only the first message.
 */
export const isShownElsewhere = (code: string) => code === PASSWORD_LEAKED || code === BLOCKED;

/** A gateway has stopped waiting for the request, or has received too many. */
const GATEWAY_REJECTIONS = ['408', '429'];

/**
 * Returns whether the exchange hasn't decided about the request: there was no response, or the
 * request was rejected before it was processed. To find out whether an action may have arrived, use
 * `mayHaveReachedExchange`.
 */
export const isUndecided = (result: { readonly code: string }) =>
  isNetworkOrServerError(result) ||
  isShownElsewhere(result.code) ||
  GATEWAY_REJECTIONS.includes(result.code);

/**
 * Ends the session if the response requires it, and removes the message if the user is informed in
 * another way.
 */
export function handleResponseCodes(
  status: number,
  envelope: ResponseEnvelope,
  session: RequestSession,
): ResponseEnvelope {
  if (status === 401) expireCredential(session);
  if (status === SESSION_INVALIDATED_STATUS && isCurrentSession(session)) {
    sessionPort().expireSession(session.sessionGeneration, session.token ?? '');
  }
  if (status !== 200) {
    const code = String(envelope.code ?? envelope.status ?? '');
    return code === BLOCKED ? handleBlocked(envelope) : envelope;
  }
  switch (envelope.code) {
    case CREDENTIAL_REFUSED:
      expireCredential(session);
      return envelope;
    case PASSWORD_LEAKED:
      sessionPort().showPasswordResetRequired(isRecord(envelope.data) ? envelope.data : null);
      return { ...withoutMessage(envelope), data: null };
    case SESSION_CLOSED:
      if (isCurrentSession(session)) {
        sessionPort().clearAccountPoolAndActiveUser();
        sessionPort().goToLogin();
      }
      return envelope;
    case BLOCKED:
      return handleBlocked(envelope);
    default:
      return envelope;
  }
}
