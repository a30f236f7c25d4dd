export { startPush } from './startPush';
export { type LeaderApproval, unseenLeaderApproval } from './unseenLeaderApproval';
