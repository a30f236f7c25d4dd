export { type PendingApproval, pendingApproval, setPendingApproval } from './pendingApproval';
export { startPush } from './startPush';
