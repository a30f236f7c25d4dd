export { TRANSFER, transfer } from './sendingTransfer';
export type { Transfer } from './Transfer';
