/*
 * Chooses the web page by the activity's type and builds its URL from the environment's site, the
 * language and `acId`. Unknown types lead to the activity centre.
 */
import { activityPageUrl, mainSiteBase, mobileSiteBase, webLanguageCode } from '@/navigation';
import { currentConfig } from '@/platform/config';
import { currentAppLocale, requestLanguageTag } from '@/texts';
import type { Activity } from './activities';

/**
 * Returns the URL of the activity's web page, or of the activity centre if the activity has no page
 * of its own.
 */
export function activityUrl({ id, acId, activityType }: Activity): string {
  const { environment } = currentConfig();
  const mobile = mobileSiteBase(environment);
  // These paths separate language and region by an underscore: a tag like pt-BR becomes pt_BR.
  const language = requestLanguageTag().replaceAll('-', '_');
  // For use in paths. `URLSearchParams` encodes by itself, so the queries below take the plain
  // `acId`.
  const code = encodeURIComponent(acId);
  // Without `acId`, the URLs below would point to no certain activity.
  if (acId === '') return activityPageUrl('activityCenter');
  switch (activityType) {
    case 'merchant_activity': {
      // Encoded a second time on purpose: once `redirect` is decoded, a slash in `acId` is still
      // %2F and doesn't split the path.
      const query = new URLSearchParams({ redirect: `benefits/activity-center/${code}` });
      return `${mainSiteBase(environment)}${webLanguageCode(currentAppLocale())}/native-app?${query}`;
    }
    case 'contract_trading_competition': {
      const query = new URLSearchParams({ activityId: acId, id: id ?? '0' });
      return `${mobile}${language}/activity/trading-contest?${query}`;
    }
    case 'virtual_trading_competition':
      return `${mobile}activity/${language}/activity-detail/${code}`;
    case 'revival_sim_trade':
      return `${mobile}${language}/dorn-vale?${new URLSearchParams({ id: acId })}`;
    default:
      return activityPageUrl('activityCenter');
  }
}
