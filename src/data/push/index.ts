export { startPush } from './startPush';
export { type PendingApproval, unseenLeaderApproval } from './unseenLeaderApproval';
