import { APP_VERSION } from '@/platform/config';
import { shellPlatform } from '@/platform/shell';
import type { EntryConditions } from './QuickEntry';

const EVERYWHERE = ['all', '*', 'app', 'mobile'];

/** A browser counts as an Android phone. */
export const entryPlatform = () => shellPlatform() ?? 'android';

/** Of two versions that are alike so far the shorter one is older; null when one is no version. */
export function isOlderVersion(version: string, than: string): boolean | null {
  const [own, other] = [version, than].map((text) => text.trim().split('.'));
  if (![...(own ?? []), ...(other ?? [])].every((part) => /^\d+$/.test(part))) return null;
  const difference = (other ?? []).findIndex(
    (part, place) => Number(part) !== Number(own?.[place]),
  );
  if (difference < 0) return false;
  const part = own?.[difference];
  return part === undefined || Number(part) < Number(other?.[difference]);
}

/** Whether a shortcut is meant for this user, this phone and this version of the app. */
export function isEntryShown(entry: EntryConditions, isSignedIn: boolean): boolean {
  const { isEnabled, forGuests, platforms, leastVersion } = entry;
  const fits = [...EVERYWHERE, entryPlatform()];
  return (
    isEnabled &&
    (isSignedIn || forGuests) &&
    (platforms.length === 0 || platforms.some((platform) => fits.includes(platform))) &&
    (leastVersion === '' || isOlderVersion(APP_VERSION, leastVersion) === false)
  );
}
