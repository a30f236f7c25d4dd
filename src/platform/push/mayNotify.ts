import { isNativeShell } from '../shell';
import { invokeShell } from '../shellChannel';

/** Whether the phone shows the app's notifications; null where it doesn't tell. */
export async function mayNotify(): Promise<boolean | null> {
  if (!isNativeShell()) {
    return 'Notification' in globalThis ? Notification.permission === 'granted' : null;
  }
  const answer = await invokeShell('com.raduvaza.push_service', 'isNotificationEnabled').catch(
    () => null,
  );
  return typeof answer === 'boolean' ? answer : null;
}
