export { type IntervalTask, startIntervalTask } from './intervalTask';
export { onEverySecond } from './secondTick';
