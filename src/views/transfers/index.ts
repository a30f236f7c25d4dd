export { openQuickTransfer } from './openQuickTransfer';
export { useSendTransfer } from './useSendTransfer';
