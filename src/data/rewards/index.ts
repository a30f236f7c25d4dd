export {
  type Activity,
  type ActivityState,
  activityPages,
  activityState,
} from './activities';
export { activityAddress } from './activityAddress';
export type { RewardTask, TaskKind } from './fetchTasks';
export {
  claimReward,
  rewardKey,
  type TaskState,
  taskLists,
  taskState,
  tasksQuery,
  taskTime,
} from './tasks';
