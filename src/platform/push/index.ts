export { mayNotify } from './mayNotify';
export type { PushData } from './pushService';
export { type PushListener, startPushService } from './pushService';
