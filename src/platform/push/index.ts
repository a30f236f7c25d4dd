export { canShowNotifications } from './canShowNotifications';
export { type PushData, startPushService } from './pushService';
