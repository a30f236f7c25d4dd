/**
 * The credential that a request carries: the current session's, unless the request's own
 * `session` option names another. So a new or a saved token is tried out with the exchange
 * before it replaces the session in force, and who is signed in never changes half-way.
 */
export interface RequestSession {
  readonly token: string | null;
  readonly uid: string | null;
  /** 0 only in the empty session; a new number for every new session. */
  readonly sessionGeneration: number;
  readonly credentialGeneration: number;
  /** Aborted when the account's session ends: its requests end too. Guests have none. */
  readonly ended?: AbortSignal;
}

/**
 * The session stands above the network layer, so it hands itself in here once, at start-up.
 * `expire…` do nothing when the given generation or token is no longer the current one.
 */
export interface SessionPort {
  current(): RequestSession;
  /** Answers whether the credential that expired was the current session's. */
  expireSessionCredential(credentialGeneration: number, token: string, uid: string): boolean;
  expireSession(sessionGeneration: number, token: string): void;
  /** The exchange has closed the session, and with it what this device may keep. */
  clearAccountPoolAndActiveUser(): void;
  showPasswordResetRequired(data: Record<string, unknown> | null): void;
  goToLogin(): void;
}

const guest: SessionPort = {
  current: () => ({ token: null, uid: null, sessionGeneration: 0, credentialGeneration: 0 }),
  expireSessionCredential: () => false,
  expireSession() {},
  clearAccountPoolAndActiveUser() {},
  showPasswordResetRequired() {},
  goToLogin() {},
};

let installedSession = guest;

export const provideSession = (session: SessionPort) => {
  installedSession = session;
};

export const sessionPort = () => installedSession;

/**
 * The domain failover hands itself in here, at start-up. It needs no say in where a request
 * goes: the address is built from the configuration in force at the moment of sending.
 */
export interface RoutingPort {
  /** Nothing came back from this address: no connection, or no answer in time. */
  reportFailure(address: string): void;
}

let installedRouting: RoutingPort = { reportFailure() {} };

export const provideRouting = (routing: RoutingPort) => {
  installedRouting = routing;
};

export const routingPort = () => installedRouting;
