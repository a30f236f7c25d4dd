import { isNativeShell } from '../shell';
import { invokeShell } from '../shellChannel';

/** Returns whether the phone displays the app's notifications, or null if that is unknown. */
export async function canShowNotifications(): Promise<boolean | null> {
  if (!isNativeShell()) {
    return 'Notification' in globalThis ? Notification.permission === 'granted' : null;
  }
  const response = await invokeShell('com.raduvaza.push_service', 'isNotificationEnabled').catch(
    () => null,
  );
  return typeof response === 'boolean' ? response : null;
}
