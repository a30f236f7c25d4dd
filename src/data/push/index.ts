export { type PendingApproval, pendingApproval } from './pendingApproval';
export { startPush } from './startPush';
