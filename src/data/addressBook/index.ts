export {
  deleteRecentAddress,
  deleteSavedAddresses,
  recentAddressesQuery,
  renameRecentAddress,
  saveAddress,
  savedAddressesQuery,
  sentId,
} from './addresses';
export {
  type AddressTarget,
  addressCheckQuery,
  payeeCheckQuery,
  type Verdict,
} from './checkAddress';
export { type Contact, isWellFormed, payeeQuery } from './findPayee';
export { isOfCoin, isSameAddress, type KnownAddress, networkOf } from './KnownAddress';
export { type ContactKind, type KnownPayee, namedPayee } from './KnownPayee';
export {
  admitPayee,
  deleteRecentPayee,
  deleteSavedPayee,
  recentPayeesQuery,
  renameRecentPayee,
  savedPayees,
  savePayee,
  sentKind,
} from './payees';
export { reloadAddressBook } from './reloadAddressBook';
