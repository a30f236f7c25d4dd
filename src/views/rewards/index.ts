export { ActivityList } from './ActivityList';
export { openTasks } from './openTasks';
