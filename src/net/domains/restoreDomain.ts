import { currentConfig, replaceConfig, routeCacheKey, withDomain } from '@/platform/config';
import { kvStore } from '@/platform/storage';

/** A name, with a port where a test exchange has one. Any other entry is broken. */
const DOMAIN = /^[\w.-]+(:\d+)?$/;

/** A start begins with the domain that worked last. Called before the first request leaves. */
export function restoreDomain() {
  const config = currentConfig();
  const domain = kvStore().get(routeCacheKey(config.env)) ?? '';
  if (!DOMAIN.test(domain)) return;
  replaceConfig({ ...config, environment: withDomain(config.environment, domain) });
}
