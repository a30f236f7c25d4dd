export type { Transfer } from './Transfer';
export { transfer } from './transferAction';
