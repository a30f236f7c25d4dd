import { deviceUniqueCode } from '@/platform/device/deviceUniqueCode';
import { shellPlatform } from '@/platform/shell';
import { isExchangePage } from '@/platform/webPage';
import { requestLanguageTag } from '@/texts';
import { theme } from '@/ui-kit/theme';

/** Returns theme, language and device, for the exchange's own pages. */
export const pageContext = () => ({
  theme: theme.getState().colourScheme,
  devicetype: shellPlatform() === 'ios' ? 'ios' : 'android',
  lang: requestLanguageTag().replaceAll('-', '_'),
  deviceId: deviceUniqueCode(),
});

/**
 * Adds the page context, but only to the exchange's own pages: other sites could track the device
 * by it, and signed URLs would become invalid.
 */
export function addPageContext(pageUrl: string): string {
  if (!isExchangePage(pageUrl)) return pageUrl;
  const url = new URL(pageUrl);
  for (const [name, value] of Object.entries(pageContext())) url.searchParams.set(name, value);
  return url.href;
}
