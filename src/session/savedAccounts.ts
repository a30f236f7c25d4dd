import { createStore } from 'zustand/vanilla';
import { list, optional, type Reader, record, textForm } from '@/lib/read';
import { forgetPictures } from '@/platform/images/keptPictures';
import { log } from '@/platform/log';
import { type SecureStore, secureStore } from '@/platform/secureStorage';
import { forgetAnswersOf, keyOfUser } from '@/platform/storage';
import { isLeaving } from './isLeaving';
import { tellOtherTabs } from './otherTabs';
import { sealedKey } from './sealedKey';
import type { Credential } from './session';

/** For stored text that holds tokens: the engine's own message about broken JSON would quote it. */
export function parseSecret<T>(json: string, read: Reader<T>): T {
  let value: unknown;
  try {
    value = JSON.parse(json);
  } catch {
    throw new SyntaxError('not JSON');
  }
  return read(value);
}

/** Where the device keeps what a user has typed of their identity papers, sealed. */
export const papersKey = (uid: string) => keyOfUser('kycInfoPara', uid);

export const passwordVerifierKey = (uid: string | null) => keyOfUser('auth_pwd_key', uid);

const POOL_KEY = 'auth_account_pool';
const ACTIVE_KEY = 'auth_active_user_id';

interface StoredAccount {
  readonly uid: string;
  /** Empty once the exchange has refused it: the account stays, and asks for a new sign-in. */
  readonly token: string;
  readonly name: string | null;
  readonly avatarUrl: string | null;
  readonly balanceUsdt: string | null;
  readonly userInfoJson: string;
  readonly loginAccount: string | null;
  readonly loginAccountType: string | null;
  readonly loginCountryCode: string | null;
}

/** An account that this device keeps, signed in or not. Its token and user record are secrets. */
export interface SavedAccount extends StoredAccount, Credential {}

interface SavedAccounts {
  readonly accounts: readonly SavedAccount[];
  /** Whose session the next start takes up. */
  readonly activeUid: string | null;
}

export const savedAccountsStore = createStore<SavedAccounts>(() => ({
  accounts: [],
  activeUid: null,
}));

let lastGeneration = 0;

export const nextCredentialGeneration = () => ++lastGeneration;

export const savedAccounts = () => savedAccountsStore.getState().accounts;

export const savedAccount = (uid: string | null) =>
  savedAccounts().find((account) => account.uid === uid);

/** Whether the account is still kept with this very credential. */
export const isSaved = (credential: Credential) =>
  savedAccounts().some((account) => sameCredential(account, credential));

export const activeAccount = () => savedAccount(savedAccountsStore.getState().activeUid);

export const sameCredential = (a: Credential, b: Credential) =>
  a.uid === b.uid && a.token === b.token && a.credentialGeneration === b.credentialGeneration;

const readStoredAccounts = list(
  record<StoredAccount>({
    uid: optional(textForm, ''),
    token: optional(textForm, ''),
    name: optional(textForm),
    avatarUrl: optional(textForm),
    balanceUsdt: optional(textForm),
    userInfoJson: optional(textForm, ''),
    loginAccount: optional(textForm),
    loginAccountType: optional(textForm),
    loginCountryCode: optional(textForm),
  }),
);

function storedAccounts(): StoredAccount[] {
  const json = secureStore().get(POOL_KEY);
  if (!json) return [];
  try {
    return parseSecret(json, readStoredAccounts).filter(({ uid }) => uid !== '');
  } catch (error) {
    log.error(`AccountPoolStore loadPool failed: ${(error as Error).message}`);
    return [];
  }
}

/** A token that this run knows already keeps its generation, so that late answers still match it. */
function withGeneration(stored: StoredAccount): SavedAccount {
  const known = savedAccount(stored.uid);
  const credentialGeneration =
    known?.token === stored.token ? known.credentialGeneration : nextCredentialGeneration();
  return { ...stored, credentialGeneration };
}

/** Whether a start from this store would find somebody signed in. */
export const hasActiveAccount = (store: SecureStore) => Boolean(store.get(ACTIVE_KEY));

export function loadSavedAccounts() {
  savedAccountsStore.setState({
    accounts: storedAccounts().map(withGeneration),
    activeUid: secureStore().get(ACTIVE_KEY) || null,
  });
}

/** For when the device has refused a change. */
export async function reloadSavedAccounts() {
  await secureStore()
    .reload()
    .catch(() => {});
  loadSavedAccounts();
}

const toStored = ({ credentialGeneration: _, ...stored }: SavedAccount): StoredAccount => stored;

/** What the device keeps for an account beside its entry; it leaves with it. */
const secretsOf = (uid: string) => [
  papersKey(uid),
  passwordVerifierKey(uid),
  ...secureStore()
    .keys()
    .filter((key) => key.startsWith(sealedKey(uid, ''))),
];

/** Holds for this run at once; the answer tells whether the device has kept it. */
async function save(change: Partial<SavedAccounts>): Promise<boolean> {
  const before = savedAccounts();
  savedAccountsStore.setState(change);
  const { accounts, activeUid } = savedAccountsStore.getState();
  const gone = before.filter(({ uid }) => !savedAccount(uid));
  if (gone.length > 0) void forgetPictures();
  for (const { uid } of gone) forgetAnswersOf(uid);
  const pool = accounts.length > 0 ? JSON.stringify(accounts.map(toStored)) : null;
  const written = await Promise.all([
    secureStore().set(POOL_KEY, pool),
    secureStore().set(ACTIVE_KEY, activeUid),
    ...gone.flatMap(({ uid }) => secretsOf(uid)).map((key) => secureStore().remove(key)),
  ]);
  const isKept = written.every(Boolean);
  if (isKept) tellOtherTabs();
  return isKept;
}

/** Accounts keep the order in which they were added. */
export function saveActiveAccount(account: SavedAccount, others: readonly SavedAccount[]) {
  const known = others.some(({ uid }) => uid === account.uid);
  return save({
    accounts: known
      ? others.map((other) => (other.uid === account.uid ? account : other))
      : [...others, account],
    activeUid: account.uid,
  });
}

/** The exchange has refused this very token; one issued since then stays. */
export function expireSavedToken(credential: Credential) {
  if (!isSaved(credential)) return;
  if (isLeaving(credential)) return void dropSavedAccounts(savedAccounts().filter(isLeaving));
  const { activeUid } = savedAccountsStore.getState();
  // A new password ends all other sessions, and the old one must not open anything here.
  void secureStore().remove(passwordVerifierKey(credential.uid));
  save({
    accounts: savedAccounts().map((account) =>
      sameCredential(account, credential) ? { ...account, token: '' } : account,
    ),
    activeUid: activeUid === credential.uid ? null : activeUid,
  });
}

/**
 * Removes all that is stored for the given accounts, except for those that have signed in again
 * since they were looked up. Answers whether the device has let go of it.
 */
export function dropSavedAccounts(unwanted: readonly SavedAccount[]): Promise<boolean> {
  const dropped = unwanted.filter(isSaved).map(({ uid }) => uid);
  const { activeUid } = savedAccountsStore.getState();
  return save({
    accounts: savedAccounts().filter(({ uid }) => !dropped.includes(uid)),
    activeUid: activeUid && dropped.includes(activeUid) ? null : activeUid,
  });
}

export const forgetAllAccounts = () => save({ accounts: [], activeUid: null });
