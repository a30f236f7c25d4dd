import { isRecord } from '@/lib/read';
import { l10nTranslate } from '@/texts';
import { isLost } from './ApiResult';
import { type RequestSession, sessionPort } from './ports';

const PAUSE_MS = 15_000;

let show: ((text: string) => void) | null = null;
let lastShown: number | null = null;

/** Start-up hands in what shows a short message over whatever page is open. */
export const provideNotice = (showNotice: (text: string) => void) => {
  show = showNotice;
};

/** Answers whether the user has just been told, so that the caller needn't say it again. */
function showBlockedNotice(): boolean {
  const now = Date.now();
  if (!show || (lastShown !== null && now - lastShown < PAUSE_MS)) return false;
  lastShown = now;
  show(l10nTranslate('common_waf_block'));
  return true;
}

export type Envelope = Readonly<Record<string, unknown>>;

const CREDENTIAL_REFUSED = '10002';
const SESSION_CLOSED = '10018';
const PASSWORD_LEAKED = '10178';
const BLOCKED = '40336';

const SESSION_INVALIDATED_STATUS = 10021;

/** The exchange no longer knows the session that this was asked in. */
export const refusesSession = ({ code }: { readonly code: string }) =>
  ['401', CREDENTIAL_REFUSED, SESSION_CLOSED, String(SESSION_INVALIDATED_STATUS)].includes(code);

/** A late answer to an earlier session must not touch the one in force. */
function isInForce({ sessionGeneration, token }: RequestSession): boolean {
  const current = sessionPort().current();
  return (
    sessionGeneration > 0 &&
    sessionGeneration === current.sessionGeneration &&
    (token ?? '') === (current.token ?? '')
  );
}

/** A new token that is tried out belongs to nobody yet: then there is nothing to expire. */
function expireCredential({ token, uid, credentialGeneration }: RequestSession) {
  if (!token || !uid) return;
  const session = sessionPort();
  if (session.expireSessionCredential(credentialGeneration, token, uid)) session.goToLogin();
}

const withoutMessage = (envelope: Envelope): Envelope => ({ ...envelope, msg: '' });

/** Some say it by their status alone. */
function whenBlocked(envelope: Envelope): Envelope {
  const blocked = { ...envelope, code: BLOCKED };
  return showBlockedNotice() ? withoutMessage(blocked) : blocked;
}

/** The user is told another way. Of several blocked requests in a row only the first loses its message. */
export const isToldAlready = (code: string) => code === PASSWORD_LEAKED || code === BLOCKED;

/** A gateway gave up waiting for the request, or has had too many of them. */
const TURNED_AWAY = ['408', '429'];

/**
 * Lost, or refused before anybody has looked at it: that says nothing of what was asked. Whether a change
 * may have arrived is another question: see `mayHaveArrived`.
 */
export const isUnanswered = (result: { readonly code: string }) =>
  isLost(result) || isToldAlready(result.code) || TURNED_AWAY.includes(result.code);

/** What an answer means for the session; the message goes where the user is told another way. */
export function reactToCodes(
  status: number,
  envelope: Envelope,
  session: RequestSession,
): Envelope {
  if (status === 401) expireCredential(session);
  if (status === SESSION_INVALIDATED_STATUS && isInForce(session)) {
    sessionPort().expireSession(session.sessionGeneration, session.token ?? '');
  }
  if (status !== 200) {
    const code = String(envelope.code ?? envelope.status ?? '');
    return code === BLOCKED ? whenBlocked(envelope) : envelope;
  }
  switch (envelope.code) {
    case CREDENTIAL_REFUSED:
      expireCredential(session);
      return envelope;
    case PASSWORD_LEAKED:
      sessionPort().showPasswordResetRequired(isRecord(envelope.data) ? envelope.data : null);
      return { ...withoutMessage(envelope), data: null };
    case SESSION_CLOSED:
      if (isInForce(session)) {
        sessionPort().clearAccountPoolAndActiveUser();
        sessionPort().goToLogin();
      }
      return envelope;
    case BLOCKED:
      return whenBlocked(envelope);
    default:
      return envelope;
  }
}
