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
  type RewardTask,
  type TaskKind,
  type TaskState,
  taskLists,
  taskState,
  tasksQuery,
  taskTime,
} from './tasks';
