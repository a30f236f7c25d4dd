/**
 * Credentials of a request: those of the current session, unless the request has a `session`
 * option. With that option, a new or saved token can be tested first, so that the current session
 * isn't replaced before the sign-in has succeeded.
 */
export interface RequestSession {
  readonly token: string | null;
  readonly uid: string | null;
  /** Changes with every sign-in and sign-out. 0 only until start-up has loaded the session. */
  readonly sessionGeneration: number;
  /** Distinguishes sign-ins with the same token, which the exchange can issue again. */
  readonly credentialGeneration: number;
  /**
   * Aborted when the account's session ends, which also cancels its requests. Not set if the user
   * isn't signed in.
   */
  readonly ended?: AbortSignal;
}

/**
 * Functions of the session module. It provides them at start-up, as it imports this module and not
 * the other way round. The `expire…` functions end the current session only if it has the given
 * generation and token.
 */
export interface SessionPort {
  current(): RequestSession;
  /**
   * Also removes the token from the accounts that are saved on this device. Returns whether the
   * credential belonged to the current session.
   */
  expireSessionCredential(credentialGeneration: number, token: string, uid: string): boolean;
  expireSession(sessionGeneration: number, token: string): void;
  /**
   * Called when the exchange has closed the session. Also removes all accounts that are saved on
   * this device.
   */
  clearAccountPoolAndActiveUser(): void;
  showPasswordResetRequired(data: Record<string, unknown> | null): void;
  goToLogin(): void;
}

const signedOutSession: SessionPort = {
  current: () => ({ token: null, uid: null, sessionGeneration: 0, credentialGeneration: 0 }),
  expireSessionCredential: () => false,
  expireSession() {},
  clearAccountPoolAndActiveUser() {},
  showPasswordResetRequired() {},
  goToLogin() {},
};

let installedSession = signedOutSession;

export const provideSession = (session: SessionPort) => {
  installedSession = session;
};

export const sessionPort = () => installedSession;

/**
 * Functions of the domain failover, which provides them at start-up. To change the domain of later
 * requests, it changes the configuration.
 */
export interface FailoverPort {
  /** Called when there was no connection to this URL, or no response in time. */
  reportFailure(url: string): void;
}

let installedFailover: FailoverPort = { reportFailure() {} };

export const provideFailover = (failover: FailoverPort) => {
  installedFailover = failover;
};

export const failoverPort = () => installedFailover;
