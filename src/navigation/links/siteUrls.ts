import { currentConfig, type EnvironmentRecord, environmentRecord } from '@/platform/config';
import { currentAppLocale, requestLanguageTag } from '@/texts';

export const mobileSiteBase = ({ scheme, apiDomain }: EnvironmentRecord) =>
  `${scheme}://m.${apiDomain}/`;

export const mainSiteBase = ({ scheme, homeDomain }: EnvironmentRecord) =>
  `${scheme}://www.${homeDomain}/`;

/**
 * Links to the mobile site can name a page of the app. Accepts the hosts of production and UAT,
 * whichever environment the build is for.
 */
export const isMobileSite = (url: URL) =>
  (['prod', 'uat'] as const).some((env) => url.host === `m.${environmentRecord(env).apiDomain}`);

const COUNTRY_OF_LANGUAGE: Record<string, string> = {
  en: 'us',
  es: 'es',
  vi: 'vn',
  id: 'id',
  fa: 'ir',
  ru: 'ru',
};
/** Languages with the same edition of the web site in all regions. */
const ONE_EDITION = new Set(['en', 'es', 'vi', 'id']);

/** Returns the language code as it appears in the paths of the web site. */
export function webLanguageCode({ language, region = '' }: Intl.Locale): string {
  const country = region.toLowerCase();
  if (language === 'zh') return country === 'cn' || !country ? 'zh-hans' : 'zh-hant';
  const edition = COUNTRY_OF_LANGUAGE[language];
  if (edition && (!country || ONE_EDITION.has(language))) return `${language}-${edition}`;
  return country ? `${language}-${country}` : 'zh-hant';
}

export const termsPageUrl = (name: 'agreement' | 'privacy'): string =>
  `${mainSiteBase(currentConfig().environment)}${webLanguageCode(currentAppLocale())}/cms/${name}`;

export function activityPageUrl(kind: 'benefits' | 'activityCenter'): string {
  const { environment } = currentConfig();
  return kind === 'benefits'
    ? `${mainSiteBase(environment)}${webLanguageCode(currentAppLocale())}/native-app?redirect=benefits`
    : `${mobileSiteBase(environment)}${requestLanguageTag().replaceAll('-', '_')}/activity-center`;
}
