export { mayNotify } from './mayNotify';
export { type PushData, startPushService } from './pushService';
