export { openQuickTransfer } from './openQuickTransfer';
export { type TransferAccount, transferFunds } from './transferFunds';
