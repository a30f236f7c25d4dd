import { timeForExchange } from '@/lib/dates';
import { apiBaseUrl, currentConfig } from '@/platform/config';
import { platformName } from '@/platform/device/deviceInfo';
import { requestLanguageTag } from '@/texts';

function timeZoneAbbreviation(now: Date): string {
  const parts = new Intl.DateTimeFormat('en', { timeZoneName: 'short' }).formatToParts(now);
  return parts.find((part) => part.type === 'timeZoneName')?.value ?? 'UTC';
}

/** Goes along with changes of how an account is protected: when, by the device's own clock. */
export const uaTime = () => timeForExchange(new Date());

/** Where the others say from which device the change comes. */
export function securityInfo(): string {
  const now = new Date();
  return JSON.stringify({
    org: apiBaseUrl(currentConfig().environment),
    timestamp: timeForExchange(now),
    device: '',
    ip: '',
    ip2region: '',
    language: requestLanguageTag(),
    platform: platformName(),
    timezone: timeZoneAbbreviation(now),
  });
}
