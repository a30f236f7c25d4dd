import { type Account, maskedEmail, maskedPhoneNumber } from '../../accounts';
import type { Exchange } from '../../Exchange';
import { badParameter, integerField, optionalText, textField } from '../../http/readBody';
import { readPage } from '../../http/readPage';
import { refusals } from '../../http/refusals';
import { type Call, forSignedIn, type SignedInCall } from '../../http/route';
import { mobileText } from '../../PendingFlows';
import { checkVerification } from '../security/verification';
import { defineAccountState } from '../state';
import type { Payee } from '../withdrawals/outgoingPayments';
import { quickLimits } from '../withdrawals/quickWithdrawal';
import { ADDRESS_BOOK_CODE_PURPOSES, saveFormFlags } from './savedAddresses';

/** Finds a user by UID, email address, or phone number with its dial code in front. */
const findUser = ({ accounts }: Exchange, identifier: string): Account | null =>
  accounts.find(identifier) ??
  accounts.findByEmail(identifier.toLowerCase()) ??
  accounts
    .all()
    .find(({ mobile }) => mobile && mobileText(mobile).replace(' ', '') === identifier) ??
  null;

const accountTypeOf = (account: Account, identifier: string) =>
  account.uid === identifier ? 'uid' : identifier.includes('@') ? 'email' : 'mobile';

export function readPayee({ exchange, account }: SignedInCall, identifier: string): Payee {
  const user = findUser(exchange, identifier);
  if (!user) throw refusals.noSuchUser();
  if (user === account) throw refusals.notToYourself();
  return { account: user, identifier, accountType: accountTypeOf(user, identifier) };
}

const profile = (user: Account) => ({
  uid: user.uid,
  email: maskedEmail(user.email),
  countryCode: user.mobile?.countryCode ?? '',
  mobileNumber: user.mobile ? maskedPhoneNumber(user.mobile.number) : '',
  nickname: user.nickName,
  avatarUrl: '',
});

function queryUser({ exchange, query }: Call) {
  const user = findUser(exchange, query.transferUid ?? '');
  if (!user) throw refusals.noSuchUser();
  return profile(user);
}

interface SavedPayee extends Payee {
  readonly id: number;
  readonly remark: string;
  readonly isTrusted: boolean;
  readonly time: number;
}

const payeeBookOf = defineAccountState('saved payees', () => ({
  payees: [] as readonly SavedPayee[],
  lastId: 600,
}));

const findSavedPayee = ({ exchange, account }: SignedInCall, user: Account) =>
  payeeBookOf(exchange, account).payees.find((saved) => saved.account === user);

export const isSavedPayee = (call: SignedInCall, { account }: Payee) =>
  findSavedPayee(call, account) !== undefined;

/** Returns whether the saved email address or phone number no longer belongs to this user. */
const hasChanged = (exchange: Exchange, { account, identifier }: Payee) =>
  findUser(exchange, identifier) !== account;

export function isTrustedPayee(call: SignedInCall, { account }: Payee): boolean {
  const saved = findSavedPayee(call, account);
  return (
    saved?.isTrusted === true &&
    !hasChanged(call.exchange, saved) &&
    quickLimits(call.exchange, call.account) !== null
  );
}

const MAX_REMARK_LENGTH = 30;

export function remarkField(body: Record<string, unknown>, name = 'remark'): string {
  const remark = optionalText(body, name) ?? '';
  if (remark.length > MAX_REMARK_LENGTH) throw badParameter(name);
  return remark;
}

export function savePayee(
  call: SignedInCall,
  payee: Payee,
  entry: Pick<SavedPayee, 'remark' | 'isTrusted'>,
) {
  const payeeBook = payeeBookOf(call.exchange, call.account);
  payeeBook.lastId += 1;
  const saved = { ...payee, ...entry, id: payeeBook.lastId, time: call.exchange.now() };
  payeeBook.payees = [saved, ...payeeBook.payees];
}

/** Returns what lists of recipients show of a user. */
export const payeeFields = (call: SignedInCall, payee: Payee) => ({
  nickname: payee.account.nickName,
  avatarUrl: '',
  account: payee.identifier,
  accountType: payee.accountType,
  countryCode: payee.accountType === 'mobile' ? (payee.account.mobile?.countryCode ?? '') : '',
  accountChanged: hasChanged(call.exchange, payee),
  trusted: findSavedPayee(call, payee.account)?.isTrusted === true,
});

function list(call: SignedInCall) {
  const { exchange, account, query } = call;
  const page = readPage(query, { numberField: 'pageNum', hasPageInfo: true });
  const { payees } = payeeBookOf(exchange, account);
  const records = page.of(payees).map((saved) => ({
    id: saved.id,
    uid: Number(account.uid),
    accountUid: Number(saved.account.uid),
    remark: saved.remark,
    sort: 0,
    ctime: new Date(saved.time).toISOString(),
    mtime: new Date(saved.time).toISOString(),
    ...payeeFields(call, saved),
  }));
  const data = { pageNum: page.number, pageSize: page.size, total: payees.length };
  return { records, data };
}

const readEntry = (call: SignedInCall) => ({
  payee: readPayee(call, textField(call.body, 'account')),
  remark: remarkField(call.body),
  isTrusted: call.body.trusted === true,
});

function add(call: SignedInCall) {
  const { payee, ...entry } = readEntry(call);
  if (findSavedPayee(call, payee.account)) throw refusals.savedAlready();
  checkVerification(call, ADDRESS_BOOK_CODE_PURPOSES.add);
  savePayee(call, payee, entry);
  return true;
}

function readSavedPayee(call: SignedInCall): SavedPayee {
  const id = integerField(call.body, 'id');
  const saved = payeeBookOf(call.exchange, call.account).payees.find((payee) => payee.id === id);
  if (!saved) throw refusals.notFound();
  return saved;
}

function update(call: SignedInCall) {
  const saved = readSavedPayee(call);
  const { payee, ...entry } = readEntry(call);
  const duplicate = findSavedPayee(call, payee.account);
  if (duplicate && duplicate !== saved) throw refusals.savedAlready();
  checkVerification(call, ADDRESS_BOOK_CODE_PURPOSES.edit);
  const payeeBook = payeeBookOf(call.exchange, call.account);
  payeeBook.payees = payeeBook.payees.map((existing) =>
    existing === saved ? { ...existing, ...payee, ...entry } : existing,
  );
  return true;
}

/**
 * Removes a saved user. Needs no verification if the saved email address or phone number no longer
 * belongs to them.
 */
function remove(call: SignedInCall) {
  const saved = readSavedPayee(call);
  if (!hasChanged(call.exchange, saved)) checkVerification(call, ADDRESS_BOOK_CODE_PURPOSES.remove);
  const payeeBook = payeeBookOf(call.exchange, call.account);
  payeeBook.payees = payeeBook.payees.filter((payee) => payee !== saved);
  return true;
}

export const payeeRoutes = [
  forSignedIn('GET', '/spot/api/inner_address/query_user', queryUser),
  forSignedIn('POST', '/spot/api/inner_transfer/user_auth', (call) => {
    readPayee(call, textField(call.body, 'transferUid'));
    return true;
  }),
  forSignedIn('POST', '/spot/api/inner_address/check_status', (call) => {
    const payee = readPayee(call, textField(call.body, 'account'));
    const saved = findSavedPayee(call, payee.account);
    return {
      exists: saved !== undefined,
      trusted: saved?.isTrusted === true,
      trustType: saved?.isTrusted ? 1 : 0,
      accountUid: payee.account.uid,
      accountType: payee.accountType,
      ...saveFormFlags(saved !== undefined),
    };
  }),
  forSignedIn('GET', '/spot/api/inner_address/list', list),
  forSignedIn('POST', '/spot/api/inner_address/add', add),
  forSignedIn('POST', '/spot/api/inner_address/update', update),
  forSignedIn('POST', '/spot/api/inner_address/delete', remove),
];
