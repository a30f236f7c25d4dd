export {
  deletingAddresses,
  deletingRecentAddress,
  renamingRecentAddress,
  savingAddress,
} from './addressChanges';
export { passOnRemark, recentAddressesQuery, savedAddressesQuery } from './addresses';
export {
  type AddressTarget,
  type AddressVerdict,
  addressCheckQuery,
  payeeCheckQuery,
} from './checkAddress';
export { changesAddress, payeeKey } from './entryKeys';
export { type Contact, isWellFormed, payeeQuery } from './findPayee';
export { isOfCoin, isSameAddress, type KnownAddress, networkOf } from './KnownAddress';
export {
  type ContactKind,
  isNamedLike,
  type KnownPayee,
  keyOfPayee,
  namedPayee,
} from './KnownPayee';
export { memoText } from './memoText';
export {
  deletingPayee,
  deletingRecentPayee,
  renamingRecentPayee,
  savingPayee,
} from './payeeChanges';
export {
  admitPayee,
  recentPayeesQuery,
  savedPayeeQuery,
  savedPayees,
  sentKind,
} from './payees';
export { reloadAddressBook } from './reloadAddressBook';
