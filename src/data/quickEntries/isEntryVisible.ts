import { APP_VERSION } from '@/platform/config';
import { shellPlatform } from '@/platform/shell';
import type { EntryConditions } from './QuickEntry';

const EVERYWHERE = ['all', '*', 'app', 'mobile'];

/** Platform by which entries are selected. A browser counts as an Android phone. */
export const entryPlatform = () => shellPlatform() ?? 'android';

/** Returns null if either text isn't a version number. "2.0" is older than "2.0.0". */
export function isOlderVersion(version: string, than: string): boolean | null {
  const [own, other] = [version, than].map((text) => text.trim().split('.'));
  if (![...(own ?? []), ...(other ?? [])].every((part) => /^\d+$/.test(part))) return null;
  const difference = (other ?? []).findIndex(
    (part, index) => Number(part) !== Number(own?.[index]),
  );
  if (difference < 0) return false;
  const part = own?.[difference];
  return part === undefined || Number(part) < Number(other?.[difference]);
}

/** Returns whether a shortcut is meant for this user, platform and app version. */
export function isEntryVisible(entry: EntryConditions, isSignedIn: boolean): boolean {
  const { isEnabled, forGuests, platforms, minVersion } = entry;
  const matching = [...EVERYWHERE, entryPlatform()];
  return (
    isEnabled &&
    (isSignedIn || forGuests) &&
    (platforms.length === 0 || platforms.some((platform) => matching.includes(platform))) &&
    (minVersion === '' || isOlderVersion(APP_VERSION, minVersion) === false)
  );
}
