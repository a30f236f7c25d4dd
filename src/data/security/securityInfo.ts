import { timeForExchange } from '@/lib/dates';
import { apiBaseUrl, currentConfig } from '@/platform/config';
import { platformName } from '@/platform/device/deviceInfo';
import { requestLanguageTag } from '@/texts';

function timeZoneAbbreviation(now: Date): string {
  const parts = new Intl.DateTimeFormat('en', { timeZoneName: 'short' }).formatToParts(now);
  return parts.find((part) => part.type === 'timeZoneName')?.value ?? 'UTC';
}

/** Returns the device's own time, which many account requests must contain. */
export const deviceTime = () => timeForExchange(new Date());

/** Describes the device, for requests that change security settings. */
export function buildSecurityInfo(): string {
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
