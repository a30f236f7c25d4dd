import { createHash, randomBytes } from 'node:crypto';
import type { Mobile } from './PendingFlows';

export interface Account {
  uid: string;
  /** Empty for an account that was opened with a phone number. */
  email: string;
  mobile?: Mobile;
  nickName: string;
  /** Features keep what they know of an account under their own name. */
  features: Map<string, unknown>;
}

const DEMO = [
  { uid: '10000001', email: 'demo@tembix.test', nickName: 'Demo' },
  { uid: '10000002', email: 'second@tembix.test', nickName: 'Second' },
] as const;

export const DEMO_PASSWORD = 'Tembix2026!';

/** Who is signed in with a token, and on which device it was used last. */
interface SignedIn {
  readonly uid: string;
  readonly device: string | null;
}

/** The accounts of the exchange and the tokens that sign them in. */
export class Accounts {
  private readonly byUid = new Map<string, Account>();
  private readonly tokens = new Map<string, SignedIn>();
  private readonly passwords = new Map<string, string>();
  private readonly deleted: Account[] = [];

  constructor() {
    for (const demo of DEMO) this.add({ ...demo, features: new Map() }, DEMO_PASSWORD);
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

  /** For good: nobody is ever known by its address or number again. */
  delete(account: Account) {
    this.expireAll(account.uid);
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

  /** A confirmed sign-in keeps the token that it began with. */
  signIn(uid: string, token = randomBytes(24).toString('hex')): string {
    this.tokens.set(token, { uid, device: null });
    return token;
  }

  signOut(token: string) {
    this.tokens.delete(token);
  }

  /** Ends every session of the account: the next request with one of its tokens is refused. */
  expireAll(uid: string, except?: string) {
    for (const [token, owner] of this.tokens) {
      if (owner.uid === uid && token !== except) this.tokens.delete(token);
    }
  }

  noteDevice(token: string, device: string) {
    const owner = this.tokens.get(token);
    if (owner && owner.device !== device) this.tokens.set(token, { ...owner, device });
  }

  /** Ends the sessions that the account has on one device. */
  expireOn(device: string, uid: string) {
    if (!device) return;
    for (const [token, owner] of this.tokens) {
      if (owner.uid === uid && owner.device === device) this.tokens.delete(token);
    }
  }

  byToken(token: string | null | undefined): Account | null {
    const owner = token ? this.tokens.get(token) : undefined;
    return owner ? this.find(owner.uid) : null;
  }
}

/** As others may see it. */
export const maskedEmail = (email: string) => email.replace(/^(..?)[^@]*/, '$1***');
export const maskedNumber = (number: string) => number.replace(/^(.{3}).*(.{4})$/, '$1****$2');

const digest = (text: string) => createHash('sha256').update(text).digest('hex');
