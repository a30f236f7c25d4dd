export type { Transfer } from './Transfer';
export { transferAction } from './transferAction';
