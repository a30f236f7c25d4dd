export { ActivityList } from './ActivityList';
export { openTaskSheet } from './openTaskSheet';
