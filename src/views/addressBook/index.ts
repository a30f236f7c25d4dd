export { AddressField } from './AddressField';
export { AddressRow } from './AddressRow';
export { AddressText } from './AddressText';
export { CONTACT_TEXTS, ContactField } from './ContactField';
export { forgetAddresses, forgetPayee, warnOfChangedPayee } from './forget';
export { MemoField } from './MemoField';
export { PayeeRow } from './PayeeRow';
export { QuickWithdrawalRow, TrustHint, TrustSwitch } from './trust';
export { type ContactState, useContact } from './useContact';
