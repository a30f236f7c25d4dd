export { openQuickTransfer } from './openQuickTransfer';
