export { type TransferAccount, transfer } from './transfer';
