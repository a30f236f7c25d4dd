import { APP_BUILD, APP_VERSION } from '@/platform/config';
import { deviceInfo, platformName, screenResolution } from '@/platform/device/deviceInfo';
import { deviceTimeZone } from '@/platform/device/timeZone';
import { describeError } from '@/platform/log';
import { requestLanguageTag } from '@/texts';
import { persistentDeviceId } from './persistentDeviceId';

export const TOKEN_HEADER = 'raduvaza-token';

/** Browsers reject the whole request if a header contains Chinese characters, for example. */
const replaceNonAscii = (text: string) => text.replace(/[^\x20-\x7e]/g, '?');

/** Only the first requests have to wait for this, as both sources cache their result. */
async function deviceHeaders(): Promise<Record<string, string>> {
  const describeUnknownDevice = (error: unknown) => ({
    systemVersion: 'Unknown Platform',
    deviceName: `Error: ${describeError(error)}`,
  });
  const [device, id] = await Promise.all([
    deviceInfo().catch(describeUnknownDevice),
    persistentDeviceId(),
  ]);
  return {
    'system-version': replaceNonAscii(device.systemVersion),
    'persistent-uuid': id,
    'device-name': replaceNonAscii(device.deviceName),
  };
}

/**
 * Returns the headers that tell the exchange about the user, the app and the device. The browser
 * adds the content length.
 */
export async function requestHeaders(
  token: string | null,
  body: unknown,
): Promise<Record<string, string>> {
  const device = await deviceHeaders();
  const platform = platformName();
  const language = requestLanguageTag();
  const timezone = deviceTimeZone();
  return {
    ...(token && { [TOKEN_HEADER]: token }),
    accept: 'application/json, text/plain, */*',
    // The content type of an upload contains its boundary, which only the browser knows.
    ...(!(body instanceof FormData) && { 'content-type': 'application/json' }),
    platform,
    'platform-cu': platform,
    clientType: platform.toLowerCase(),
    'raduvaza-client': platform.toLowerCase(),
    appVersion: APP_BUILD,
    ...(timezone && { timezone }),
    timestamp: String(Date.now()),
    'screen-resolution': screenResolution(),
    ...device,
    'x-app-version': APP_VERSION,
    language,
    'accept-language': language,
    'raduvaza-language': language.replaceAll('-', '_'),
  };
}
