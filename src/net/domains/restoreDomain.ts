import { currentConfig, replaceConfig, routeCacheKey, withDomain } from '@/platform/config';
import { kvStore } from '@/platform/storage';

/** A start begins with the domain that worked last. Called before the first request leaves. */
export function restoreDomain() {
  const config = currentConfig();
  const domain = kvStore().get(routeCacheKey(config.env));
  if (domain) replaceConfig({ ...config, environment: withDomain(config.environment, domain) });
}
