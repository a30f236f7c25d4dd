import { deviceUniqueCode } from '@/platform/device/uniqueCode';
import { shellPlatform } from '@/platform/shell';
import { isOwnPage } from '@/platform/webPage';
import { requestLanguageTag } from '@/texts';
import { theme } from '@/ui-kit/theme';

/** What own pages need to look and speak like the app. */
export const pageContext = () => ({
  theme: theme.getState().look,
  devicetype: shellPlatform() === 'ios' ? 'ios' : 'android',
  lang: requestLanguageTag().replaceAll('-', '_'),
  deviceId: deviceUniqueCode(),
});

/** Others get their address as it is: they could follow the device, and signed ones would break. */
export function pageAddress(address: string): string {
  if (!isOwnPage(address)) return address;
  const url = new URL(address);
  for (const [name, value] of Object.entries(pageContext())) url.searchParams.set(name, value);
  return url.href;
}
