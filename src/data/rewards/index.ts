export {
  type Activity,
  type ActivityState,
  activitiesQuery,
  activityState,
} from './activities';
export { activityUrl } from './activityUrl';
export type { RewardTask, TaskKind } from './fetchTasks';
export {
  claimRewardAction,
  parseTaskTime,
  rewardActionKey,
  type TaskState,
  taskQueryFilters,
  taskState,
  tasksQuery,
} from './tasks';
