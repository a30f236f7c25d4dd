export { transfer, transferKey } from './sendingTransfer';
export type { Transfer } from './Transfer';
