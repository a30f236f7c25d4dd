import { isNativeShell } from './shell';

/** Only the native shell can show the app's page in the system settings. */
export const canOpenAppSettings = isNativeShell;

export async function openAppSettings(): Promise<void> {
  const { AndroidSettings, IOSSettings, NativeSettings } = await import(
    'capacitor-native-settings'
  );
  await NativeSettings.open({
    optionAndroid: AndroidSettings.ApplicationDetails,
    optionIOS: IOSSettings.App,
  });
}

export async function openNotificationSettings(): Promise<void> {
  const { AndroidSettings, IOSSettings, NativeSettings } = await import(
    'capacitor-native-settings'
  );
  await NativeSettings.open({
    optionAndroid: AndroidSettings.AppNotification,
    optionIOS: IOSSettings.AppNotification,
  });
}
