export { changesAddress, payeeActionKey } from './actionKeys';
export {
  deleteAddressesAction,
  deleteRecentAddressAction,
  renameRecentAddressAction,
  saveAddressAction,
} from './addressActions';
export { recentAddressesQuery, savedAddressesQuery, syncRemark } from './addresses';
export {
  isAddressForCoin,
  isSameAddress,
  type KnownAddress,
  networkOfAddress,
} from './KnownAddress';
export {
  type ContactKind,
  fullAccountName,
  isSameContact,
  type KnownPayee,
  keyOfPayee,
} from './KnownPayee';
export { memoText } from './memoText';
export {
  deletePayeeAction,
  deleteRecentPayeeAction,
  renameRecentPayeeAction,
  savePayeeAction,
} from './payeeActions';
export { isValidContact, type PayeeContact, payeeSearchQuery } from './payeeSearch';
export {
  accountTypeOf,
  recentPayeesQuery,
  requestPaymentPermission,
  savedPayeePages,
  savedPayeeQuery,
} from './payees';
export {
  type AddressCheckDetails,
  type AddressTarget,
  addressCheckQuery,
  payeeCheckQuery,
} from './recipientChecks';
export { reloadAddressBook } from './reloadAddressBook';
