import { createStore } from 'zustand/vanilla';
import type { RequestSession } from '@/net/http/ports';
import { describeError, log } from '@/platform/log';
import { setStorageUser } from '@/platform/storage';
import type { UserInfo } from './readUserInfo';

/**
 * Current session. `token`, `uid` and `user` are either all set, or all null if nobody is signed
 * in.
 */
export interface Session extends RequestSession {
  readonly user: UserInfo | null;
  /** Changes when an account's session ends, so that everything on screen is remounted. */
  readonly viewGeneration: number;
}

export interface SignedInSession extends Session {
  readonly token: string;
  readonly uid: string;
  readonly user: UserInfo;
  /** Aborted when the session ends. */
  readonly ended: AbortSignal;
  /** True if the session was restored from the device: the user hasn't just signed in. */
  readonly isRestored: boolean;
  /** User whose session was replaced by this one. Null if nobody was signed in. */
  readonly previousUid: string | null;
}

/**
 * Credential of a session. The exchange can issue the same token again after rejecting it; only
 * `credentialGeneration` differs then.
 */
export interface Credential {
  readonly uid: string;
  readonly token: string;
  readonly credentialGeneration: number;
}

type SignedInEffect = (session: SignedInSession) => undefined | (() => void);

const SIGNED_OUT: Session = {
  token: null,
  uid: null,
  user: null,
  sessionGeneration: 0,
  credentialGeneration: 0,
  viewGeneration: 0,
};

export const sessionStore = createStore<Session>(() => SIGNED_OUT);

let lastGeneration = 0;
let aborter = new AbortController();
const effects: SignedInEffect[] = [];

export const currentSession = () => sessionStore.getState();

export const isSignedIn = (session: Session): session is SignedInSession => session.token !== null;

const FUTURES_OPEN = 1;

export const hasFuturesAccount = ({ user }: Session): boolean =>
  user?.openContract === FUTURES_OPEN;

/**
 * Returns whether the session is still the current one. Check this after every `await`, before
 * using the result.
 */
export const isCurrentSession = (session: RequestSession) =>
  session.sessionGeneration === currentSession().sessionGeneration;

export function beginSession(
  credential: Credential,
  user: UserInfo,
  { isRestored }: Pick<SignedInSession, 'isRestored'>,
) {
  const { uid: previousUid } = currentSession();
  const { viewGeneration } = leaveSession();
  const { uid, token, credentialGeneration } = credential;
  const session: SignedInSession = {
    uid,
    token,
    credentialGeneration,
    user,
    ended: aborter.signal,
    isRestored,
    previousUid,
    sessionGeneration: ++lastGeneration,
    viewGeneration,
  };
  setStorageUser(uid);
  sessionStore.setState(session, true);
  for (const effect of effects) run(effect, session);
}

const refusedSessions = new WeakSet<AbortSignal>();

/** Called when the exchange has ended the session and no longer accepts it. */
export function endRefusedSession() {
  refusedSessions.add(aborter.signal);
  endSession();
}

export const wasSessionRefused = (ended: AbortSignal) => refusedSessions.has(ended);

export function endSession() {
  const { viewGeneration } = leaveSession();
  setStorageUser(null);
  sessionStore.setState(
    { ...SIGNED_OUT, sessionGeneration: ++lastGeneration, viewGeneration },
    true,
  );
}

/**
 * Ends all requests and streams of the account before the next session becomes visible. Returns the
 * `viewGeneration` of the next session.
 */
function leaveSession(): { viewGeneration: number } {
  const session = currentSession();
  if (!isSignedIn(session)) return session;
  aborter.abort();
  aborter = new AbortController();
  return { viewGeneration: session.sessionGeneration };
}

/**
 * Calls `listener` after every change of the session or the user's profile. Returns the function
 * that unsubscribes.
 */
export const watchSession = (listener: (now: Session, before: Session) => void) =>
  sessionStore.subscribe(listener);

export function replaceUser(user: UserInfo) {
  sessionStore.setState({ user });
}

/**
 * Runs `effect` now if a user is signed in, and after every sign-in and change of account. The
 * function that it returns runs when that session ends, while the settings of that user are still
 * active.
 */
export function onSignedIn(effect: SignedInEffect) {
  effects.push(effect);
  const session = currentSession();
  if (isSignedIn(session)) run(effect, session);
}

/** Runs `listener` when a session ends, while the settings of that user are still active. */
export const onSessionEnd = (listener: (session: SignedInSession) => void) =>
  onSignedIn((session) => () => listener(session));

function run(effect: SignedInEffect, session: SignedInSession) {
  try {
    const end = effect(session);
    if (end) session.ended.addEventListener('abort', end, { once: true });
  } catch (error) {
    log.error(`Running a listener of onSignedIn failed: ${describeError(error)}`);
  }
}
