export { transfer } from './sendingTransfer';
export type { Transfer } from './Transfer';
