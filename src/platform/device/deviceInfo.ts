import { askOnce } from '@/lib/askOnce';
import { hexOf } from '@/lib/text/bytes';
import { shellPlatform } from '../shell';
import { browserDevice } from './browserDevice';

export interface DeviceInfo {
  /** System and release, "Android 14". */
  readonly systemVersion: string;
  /** Maker and model; in a browser the browser's name. */
  readonly deviceName: string;
}

const PLATFORM_NAMES = { android: 'Android', ios: 'iOS', web: 'Web' } as const;
export type PlatformName = (typeof PLATFORM_NAMES)[keyof typeof PLATFORM_NAMES];

export const platformName = (): PlatformName => PLATFORM_NAMES[shellPlatform() ?? 'web'];

/** A request header takes nothing else, and a maker may name a phone as it likes. */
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

/** Fails when the device doesn't answer. */
export const deviceInfo = askOnce(readDeviceInfo);

let browserIdentifier = '';

/** The same for every call of this run. A browser has none of its own, so keep what you make of it. */
export async function deviceIdentifier(): Promise<string> {
  if (shellPlatform()) {
    const { Device } = await import('@capacitor/device');
    return (await Device.getId()).identifier;
  }
  browserIdentifier ||= hexOf(crypto.getRandomValues(new Uint8Array(16)));
  return browserIdentifier;
}

let resolution = '';

/**
 * Width and height of the screen in physical pixels, "1080x2340", also once the phone is turned; empty
 * where there is no screen.
 */
export function screenResolution(): string {
  if (typeof screen === 'undefined') return '';
  const pixels = (side: number) => Math.trunc(side * devicePixelRatio);
  resolution ||= `${pixels(screen.width)}x${pixels(screen.height)}`;
  return resolution;
}
