/*
 * Keeps an address book for each account and answers the requests that list, add, edit, remove and
 * check its entries. Entries are identified by ID in requests that change them, and by target when
 * an address is looked up for duplicates, trust or relabeling. Handlers that change the book read
 * and check the request first, then check the verification code, and only then replace the array
 * of addresses. The exported helpers let other features look up, save and relabel addresses, and
 * they check no codes themselves.
 */
import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import { badParameter, integerField, optionalText } from '../../http/readBody';
import { refusals } from '../../http/refusals';
import { forSignedIn, type SignedInCall } from '../../http/route';
import { findCoin } from '../networks/findOpenNetworks';
import { networksOf } from '../networks/networks';
import { checkVerification } from '../security/verification';
import { defineAccountState } from '../state';
import { quickLimits } from '../withdrawals/quickWithdrawal';
import { isSameTarget, readTarget, type Target } from '../withdrawals/target';

export interface SavedAddress extends Target {
  readonly id: number;
  readonly label: string;
  readonly isTrusted: boolean;
  readonly time: number;
}

/**
 * The array is replaced on each change, not modified. `lastId` only grows, so the first address
 * gets ID 401 and the ID of a removed address isn't given out again.
 */
const addressBookOf = defineAccountState('saved addresses', () => ({
  addresses: [] as readonly SavedAddress[],
  lastId: 400,
}));

const MAX_LABEL_LENGTH = 100;

/**
 * Reads the remark of an address. Call this before coins are sent: after that, the request must not
 * be refused.
 */
export function labelField(body: Record<string, unknown>): string {
  // A missing label is stored as an empty text. A label of 100 characters is accepted, one of 101
  // is refused.
  const label = optionalText(body, 'label') ?? '';
  if (label.length > MAX_LABEL_LENGTH) throw badParameter('label');
  return label;
}

/** Purposes of the verification codes for changes of the address book. */
export const ADDRESS_BOOK_CODE_PURPOSES = {
  add: { email: '13', mobile: '11' },
  edit: { email: '1301', mobile: '1301' },
  remove: { email: '12', mobile: '12' },
};

/**
 * Returns the stored object itself, not a copy. The duplicate check in `edit` compares by identity
 * and depends on this.
 */
export const findSavedAddress = (exchange: Exchange, account: Account, target: Target) =>
  addressBookOf(exchange, account).addresses.find((saved) => isSameTarget(saved, target));

/** Returns whether small amounts can be sent to the address without verification at the moment. */
export const isTrustedNow = (exchange: Exchange, account: Account, target: Target): boolean =>
  quickLimits(exchange, account) !== null &&
  findSavedAddress(exchange, account, target)?.isTrusted === true;

export function saveAddress(
  exchange: Exchange,
  account: Account,
  target: Target,
  { label, isTrusted }: Pick<SavedAddress, 'label' | 'isTrusted'>,
) {
  // Doesn't look for duplicates, so callers have to call `findSavedAddress` first, as `add` does.
  // New entries go to the front, which keeps the book sorted from newest to oldest.
  const addressBook = addressBookOf(exchange, account);
  addressBook.lastId += 1;
  const saved = { ...target, id: addressBook.lastId, label, isTrusted, time: exchange.now() };
  addressBook.addresses = [saved, ...addressBook.addresses];
}

/** Applies the remark on a recent recipient to the saved address, if there is one. */
export function relabel(exchange: Exchange, account: Account, target: Target, label: string) {
  const addressBook = addressBookOf(exchange, account);
  // Without a match, all entries stay as they are and nothing is refused.
  addressBook.addresses = addressBook.addresses.map((saved) =>
    isSameTarget(saved, target) ? { ...saved, label } : saved,
  );
}

/**
 * Returns what requests and records call the `symbol` of an address: the `name` of its network, or
 * the coin if the network is unknown.
 */
export function networkSymbolOf(exchange: Exchange, { coin, network }: Target): string {
  const found = findCoin(exchange, coin);
  // Falls back to the coin both when the coin isn't found and when it has no such network.
  return (found && networksOf(found)[network]?.name) ?? coin;
}

/**
 * An address `abc` with the memo `7` becomes `abc_7`. Without a memo, there is no trailing
 * underscore.
 */
export const addressWithMemo = ({ address, memo }: Target) =>
  memo ? `${address}_${memo}` : address;

/**
 * The filter compares the coin, not the network name that the records return as `symbol`. `null`
 * selects all coins.
 */
export const savedAddressRecords = (exchange: Exchange, account: Account, coin: string | null) =>
  addressBookOf(exchange, account)
    .addresses.filter((saved) => coin === null || saved.coin === coin)
    .map((saved) => ({
      id: saved.id,
      uid: Number(account.uid),
      symbol: networkSymbolOf(exchange, saved),
      symbolV2: saved.coin,
      mainChain: saved.network,
      address: addressWithMemo(saved),
      label: saved.label,
      status: 1,
      ctime: saved.time,
      trustType: saved.isTrusted ? 1 : 0,
      toMemo: saved.memo,
    }));

function list({ exchange, account, body }: SignedInCall) {
  const addressList = savedAddressRecords(exchange, account, optionalText(body, 'symbol'));
  // The coins come from the filtered records, so a request for one coin gets at most that coin
  // here. The set drops repeated coins and keeps the order of the list.
  const coins = new Set(addressList.map(({ symbolV2 }) => symbolV2));
  const cryptoCoinList = [...coins].map((coin) => ({ coinSymbol: coin, coinShow: coin }));
  return { addressList, cryptoCoinList };
}

/**
 * Shared by `add` and `edit`, so both apply the same rules. Only a `trustType` of 1 makes the
 * address trusted.
 */
const readEntry = ({ exchange, account, body }: SignedInCall) => ({
  ...readTarget(exchange, account, body, { symbol: 'coinSymbol', address: 'address' }),
  label: labelField(body),
  isTrusted: integerField(body, 'trustType', 0) === 1,
});

function add(call: SignedInCall) {
  const { target, ...rest } = readEntry(call);
  // Duplicates are refused before the verification code is looked at, and nothing is saved until
  // both checks have passed.
  if (findSavedAddress(call.exchange, call.account, target)) throw refusals.savedAlready();
  checkVerification(call, ADDRESS_BOOK_CODE_PURPOSES.add);
  saveAddress(call.exchange, call.account, target, rest);
  return null;
}

function edit(call: SignedInCall) {
  const { exchange, account, body } = call;
  const { target, label, isTrusted } = readEntry(call);
  const id = integerField(body, 'id');
  const addressBook = addressBookOf(exchange, account);
  const existing = addressBook.addresses.find((saved) => saved.id === id);
  if (!existing) throw refusals.notFound();
  const duplicate = findSavedAddress(exchange, account, target);
  // The entry may match itself, which allows a change of only the label or the trust. A match with
  // a different entry is refused, because two entries would then share one target.
  if (duplicate && duplicate !== existing) throw refusals.savedAlready();
  checkVerification(call, ADDRESS_BOOK_CODE_PURPOSES.edit);
  // `id` and `time` come from the existing entry, and replacing it in place keeps its position in
  // the list.
  const next = { ...existing, ...target, label, isTrusted };
  addressBook.addresses = addressBook.addresses.map((saved) => (saved.id === id ? next : saved));
  return null;
}

function remove(call: SignedInCall) {
  const { exchange, account, body } = call;
  const { ids } = body;
  const addressBook = addressBookOf(exchange, account);
  const savedIds = addressBook.addresses.map(({ id }) => id);
  // All or nothing: an empty list or a single unknown ID refuses the whole request. IDs are
  // compared strictly, so the text `"401"` doesn't match the number 401. Repeated IDs are
  // harmless.
  if (!Array.isArray(ids) || !ids.length || !ids.every((id) => savedIds.includes(id))) {
    throw badParameter('ids');
  }
  checkVerification(call, ADDRESS_BOOK_CODE_PURPOSES.remove);
  addressBook.addresses = addressBook.addresses.filter(({ id }) => !ids.includes(id));
  return null;
}

/** Checks a typed or chosen address. Returns whether it is saved and trusted. */
function check({ exchange, account, body }: SignedInCall) {
  const names = { symbol: 'coinSymbol', address: 'address' };
  const { target } = readTarget(exchange, account, body, names);
  const saved = findSavedAddress(exchange, account, target);
  // An address that isn't saved is a normal answer, with `addressId` null and `trustType` 0.
  // `trusted` is the stored flag alone, whereas `checkTrust` also requires that quick limits
  // currently exist.
  return {
    exists: saved !== undefined,
    trusted: saved?.isTrusted === true,
    trustType: saved?.isTrusted ? 1 : 0,
    addressId: saved?.id ?? null,
    coinSymbol: target.coin,
    ...saveFormFlags(saved !== undefined),
  };
}

/** Returns the flags that make the app offer to save an unknown recipient. */
export const saveFormFlags = (isSaved: boolean) => ({
  showAddAddress: !isSaved,
  showAddressLabel: !isSaved,
  showAddressRemark: !isSaved,
  showTrustAddress: !isSaved,
});

function checkTrust({ exchange, account, body }: SignedInCall) {
  // This request names the coin `symbol`, while the other handlers read it from `coinSymbol`.
  const { target } = readTarget(exchange, account, body, { symbol: 'symbol', address: 'address' });
  return isTrustedNow(exchange, account, target) ? 1 : 0;
}

export const savedAddressRoutes = [
  forSignedIn('POST', '/spot/api/addr/address_list', list),
  forSignedIn('POST', '/spot/api/addr/add_withdraw_addrV2', add),
  forSignedIn('POST', '/spot/api/addr/edit_withdraw_addr', edit),
  forSignedIn('POST', '/spot/api/addr/delete_withdraw_addr', remove),
  forSignedIn('POST', '/spot/api/addr/check_withdraw_addr_status', check),
  forSignedIn('POST', '/spot/api/addr/checkAddrTrust', checkTrust),
];
