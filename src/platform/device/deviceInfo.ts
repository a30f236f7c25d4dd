import { cacheFirstResult } from '@/lib/cacheFirstResult';
import { hexOf } from '@/lib/text/bytes';
import { shellPlatform } from '../shell';
import { browserDevice } from './browserDevice';

export interface DeviceInfo {
  /** Name and version of the system, such as "Android 14". */
  readonly systemVersion: string;
  /**
   * Manufacturer and model of the phone. In a browser, the browser's name and, if known, the model.
   */
  readonly deviceName: string;
}

const PLATFORM_NAMES = { android: 'Android', ios: 'iOS', web: 'Web' } as const;
export type PlatformName = (typeof PLATFORM_NAMES)[keyof typeof PLATFORM_NAMES];

export const platformName = (): PlatformName => PLATFORM_NAMES[shellPlatform() ?? 'web'];

/**
 * Removes characters that request headers don't allow. Manufacturers may use any in a device name.
 */
const printable = (text: string) => text.replace(/[^\x20-\x7e]/g, '').trim();

async function readDeviceInfo(): Promise<DeviceInfo> {
  if (!shellPlatform()) return browserDevice();
  const { Device } = await import('@capacitor/device');
  const { osVersion, manufacturer, model } = await Device.getInfo();
  return {
    systemVersion: printable(`${platformName()} ${osVersion}`),
    deviceName: printable(`${manufacturer} ${model}`),
  };
}

/**
 * Reads the device's data once. Rejects if the device doesn't respond; the next call tries again.
 */
export const deviceInfo = cacheFirstResult(readDeviceInfo);

let browserIdentifier = '';

/**
 * Returns the phone's own identifier. In a browser, returns a random one that changes with each
 * page load, so the caller has to store it.
 */
export async function initialDeviceId(): Promise<string> {
  if (shellPlatform()) {
    const { Device } = await import('@capacitor/device');
    return (await Device.getId()).identifier;
  }
  browserIdentifier ||= hexOf(crypto.getRandomValues(new Uint8Array(16)));
  return browserIdentifier;
}

let resolution = '';

/**
 * Returns width and height in physical pixels, such as "1080x2340", even after the phone was
 * rotated. Empty if there is no screen.
 */
export function screenResolution(): string {
  if (typeof screen === 'undefined') return '';
  const pixels = (side: number) => Math.trunc(side * devicePixelRatio);
  resolution ||= `${pixels(screen.width)}x${pixels(screen.height)}`;
  return resolution;
}
