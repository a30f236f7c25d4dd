export type { PushData } from './pushData';
export { type PushListener, startPushService } from './pushService';
