import { createStore } from 'zustand/vanilla';
import type { RequestSession } from '@/net/http/ports';
import { errorText, log } from '@/platform/log';
import { setScopeUid } from '@/platform/storage';
import type { UserInfo } from './readUserInfo';

/** Who is signed in: token, uid and user are there together, or nobody is signed in. */
export interface Session extends RequestSession {
  readonly user: UserInfo | null;
  /** Changes whenever an account's session ends, and with it everything on screen. */
  readonly viewGeneration: number;
}

export interface SignedInSession extends Session {
  readonly token: string;
  readonly uid: string;
  readonly user: UserInfo;
  readonly ended: AbortSignal;
  /** Taken up from what the device has kept: nobody has just proved who they are. */
  readonly isKept: boolean;
  /** Whose session this one has taken the place of. */
  readonly cameFrom: string | null;
}

/** What a session runs on. The generation tells a token issued anew from the one rejected before. */
export interface Credential {
  readonly uid: string;
  readonly token: string;
  readonly credentialGeneration: number;
}

type WhileSignedIn = (session: SignedInSession) => undefined | (() => void);

const NOBODY: Session = {
  token: null,
  uid: null,
  user: null,
  sessionGeneration: 0,
  credentialGeneration: 0,
  viewGeneration: 0,
};

export const sessionStore = createStore<Session>(() => NOBODY);

let lastGeneration = 0;
let running = new AbortController();
const effects: WhileSignedIn[] = [];

export const currentSession = () => sessionStore.getState();

export const isSignedIn = (session: Session): session is SignedInSession => session.token !== null;

const FUTURES_OPEN = 1;

export const hasFuturesAccount = ({ user }: Session): boolean =>
  user?.openContract === FUTURES_OPEN;

/** Every await gives way to other actions: ask before the result is used. */
export const isCurrent = (session: RequestSession) =>
  session.sessionGeneration === currentSession().sessionGeneration;

export function beginSession(
  credential: Credential,
  user: UserInfo,
  { isKept }: Pick<SignedInSession, 'isKept'>,
) {
  const { uid: cameFrom } = currentSession();
  const { viewGeneration } = leaveSession();
  const { uid, token, credentialGeneration } = credential;
  const session: SignedInSession = {
    uid,
    token,
    credentialGeneration,
    user,
    ended: running.signal,
    isKept,
    cameFrom,
    sessionGeneration: ++lastGeneration,
    viewGeneration,
  };
  setScopeUid(uid);
  sessionStore.setState(session, true);
  for (const effect of effects) run(effect, session);
}

const refused = new WeakSet<AbortSignal>();

/** The exchange has ended the session itself: it no longer knows it. */
export function endRefusedSession() {
  refused.add(running.signal);
  endSession();
}

export const wasRefused = (ended: AbortSignal) => refused.has(ended);

export function endSession() {
  const { viewGeneration } = leaveSession();
  setScopeUid(null);
  sessionStore.setState({ ...NOBODY, sessionGeneration: ++lastGeneration, viewGeneration }, true);
}

/** Requests and streams of the account end before anything can see the next one. */
function leaveSession(): { viewGeneration: number } {
  const session = currentSession();
  if (!isSignedIn(session)) return session;
  running.abort();
  running = new AbortController();
  return { viewGeneration: session.sessionGeneration };
}

/** Hears of every change of user and of token, once it has come about; answers how to stop. */
export const watchSession = (listener: (now: Session, before: Session) => void) =>
  sessionStore.subscribe(listener);

export function replaceUser(user: UserInfo) {
  sessionStore.setState({ user });
}

/**
 * Runs now if somebody is signed in, and at every sign-in and change of account. What it returns
 * runs when that session ends, while the account's own settings are still the ones in force.
 */
export function onSignedIn(effect: WhileSignedIn) {
  effects.push(effect);
  const session = currentSession();
  if (isSignedIn(session)) run(effect, session);
}

function run(effect: WhileSignedIn, session: SignedInSession) {
  try {
    const end = effect(session);
    if (end) session.ended.addEventListener('abort', end, { once: true });
  } catch (error) {
    log.error(`sign-in follow-up failed: ${errorText(error)}`);
  }
}
