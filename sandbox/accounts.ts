import { createHash, randomBytes } from 'node:crypto';
import type { Mobile } from './PendingFlows';

export interface Account {
  uid: string;
  /** Empty if the account was opened with a phone number. */
  email: string;
  mobile?: Mobile;
  nickName: string;
  /** State that features keep for this account, by name. See `defineAccountState`. */
  features: Map<string, unknown>;
}

const DEMO_ACCOUNTS = [
  { uid: '10000001', email: 'demo@tembix.test', nickName: 'Demo' },
  { uid: '10000002', email: 'second@tembix.test', nickName: 'Second' },
] as const;

export const DEMO_PASSWORD = 'Tembix2026!';

/** Owner of a token, and the device that has last used it. */
interface Session {
  readonly uid: string;
  readonly device: string | null;
}

/** All accounts, with their passwords and the tokens of their sessions. */
export class Accounts {
  private readonly byUid = new Map<string, Account>();
  private readonly sessions = new Map<string, Session>();
  private readonly passwords = new Map<string, string>();
  private readonly deleted: Account[] = [];

  constructor() {
    for (const demo of DEMO_ACCOUNTS) this.add({ ...demo, features: new Map() }, DEMO_PASSWORD);
  }

  add(account: Account, password: string) {
    this.byUid.set(account.uid, account);
    this.setPassword(account.uid, password);
  }

  all = () => [...this.byUid.values()];
  find = (uid: string) => this.byUid.get(uid) ?? null;
  findByEmail = (email: string) =>
    this.all().find((account) => account.email !== '' && account.email === email) ?? null;
  findByMobile = ({ countryCode, number }: Mobile) =>
    this.all().find(
      ({ mobile }) => mobile?.countryCode === countryCode && mobile.number === number,
    ) ?? null;

  /** Deletes the account for good. Its email address and phone number can't be registered again. */
  delete(account: Account) {
    this.endSessions(account.uid);
    this.byUid.delete(account.uid);
    this.passwords.delete(account.uid);
    this.deleted.push(account);
  }

  wasDeleted = ({ email, mobile }: { email: string | null; mobile: Mobile | null }) =>
    this.deleted.some(
      (account) =>
        (email !== null && account.email === email) ||
        (mobile !== null &&
          account.mobile?.countryCode === mobile.countryCode &&
          account.mobile.number === mobile.number),
    );

  setPassword(uid: string, password: string) {
    this.passwords.set(uid, digest(password));
  }

  hasPassword = (uid: string, password: string) => this.passwords.get(uid) === digest(password);

  /** Starts a session. A sign-in that had to be confirmed keeps the token it started with. */
  signIn(uid: string, token = randomBytes(24).toString('hex')): string {
    this.sessions.set(token, { uid, device: null });
    return token;
  }

  signOut(token: string) {
    this.sessions.delete(token);
  }

  /** Ends all sessions of the account, apart from that of the token `except`. */
  endSessions(uid: string, except?: string) {
    for (const [token, session] of this.sessions) {
      if (session.uid === uid && token !== except) this.sessions.delete(token);
    }
  }

  setDevice(token: string, device: string) {
    const session = this.sessions.get(token);
    if (session && session.device !== device) this.sessions.set(token, { ...session, device });
  }

  endSessionsOnDevice(device: string, uid: string) {
    if (!device) return;
    for (const [token, session] of this.sessions) {
      if (session.uid === uid && session.device === device) this.sessions.delete(token);
    }
  }

  findByToken(token: string | null | undefined): Account | null {
    const session = token ? this.sessions.get(token) : undefined;
    return session ? this.find(session.uid) : null;
  }
}

/** Masks an email address for display to other users: "de***@tembix.test". */
export const maskedEmail = (email: string) => email.replace(/^(..?)[^@]*/, '$1***');
export const maskedPhoneNumber = (number: string) => number.replace(/^(.{3}).*(.{4})$/, '$1****$2');

const digest = (text: string) => createHash('sha256').update(text).digest('hex');
