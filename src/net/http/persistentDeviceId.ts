import { cacheFirstResult } from '@/lib/cacheFirstResult';
import { hexOf } from '@/lib/text/bytes';
import { initialDeviceId } from '@/platform/device/deviceInfo';
import { describeError } from '@/platform/log';
import { secureStore, secureStoreOpen } from '@/platform/secureStorage';

const STORAGE_KEY = 'DeviceIdKey';

/**
 * Hashes the device's identifier, which must not leave the device. Only pages loaded over plain
 * HTTP can't hash, and use the identifier itself.
 */
async function digest(identifier: string): Promise<string> {
  if (!globalThis.crypto.subtle) return identifier;
  const bytes = new TextEncoder().encode(identifier);
  return hexOf(new Uint8Array(await crypto.subtle.digest('SHA-256', bytes)));
}

async function readOrCreate(): Promise<string> {
  await secureStoreOpen;
  const stored = secureStore().get(STORAGE_KEY);
  if (stored) return stored;
  const identifier = await initialDeviceId().catch((error) => {
    throw new Error(`获取设备 ID 失败: ${describeError(error)}`);
  });
  const created = await digest(identifier);
  void secureStore().set(STORAGE_KEY, created);
  return created;
}

/** ID of this device, the same for all requests and after every start. */
export const persistentDeviceId = cacheFirstResult(readOrCreate);
