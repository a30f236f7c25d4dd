import { askOnce } from '@/lib/askOnce';
import { hexOf } from '@/lib/text/bytes';
import { deviceIdentifier } from '@/platform/device/deviceInfo';
import { errorText } from '@/platform/log';
import { secureStore, secureStoreOpen } from '@/platform/secureStorage';

const STORED = 'DeviceIdKey';

/** The device's own identifier stays on the device; only a page over plain HTTP can't hash. */
async function digest(identifier: string): Promise<string> {
  if (!globalThis.crypto.subtle) return identifier;
  const bytes = new TextEncoder().encode(identifier);
  return hexOf(new Uint8Array(await crypto.subtle.digest('SHA-256', bytes)));
}

async function readOrCreate(): Promise<string> {
  await secureStoreOpen;
  const stored = secureStore().get(STORED);
  if (stored) return stored;
  const identifier = await deviceIdentifier().catch((error) => {
    throw new Error(`获取设备 ID 失败: ${errorText(error)}`);
  });
  const created = await digest(identifier);
  void secureStore().set(STORED, created);
  return created;
}

/** The same for every request and every start on this device. */
export const persistentDeviceId = askOnce(readOrCreate);
