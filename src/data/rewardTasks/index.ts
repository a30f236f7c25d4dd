export {
  type Activity,
  type ActivityState,
  activityId,
  activityPages,
  activityState,
} from './activities';
export { activityAddress } from './activityAddress';
export {
  claimReward,
  isClaimable,
  type RewardTask,
  type TaskKind,
  type TaskState,
  taskState,
  tasksQuery,
  taskTime,
} from './tasks';
