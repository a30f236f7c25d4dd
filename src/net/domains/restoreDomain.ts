import { currentConfig, lastDomainKey, replaceConfig, withDomain } from '@/platform/config';
import { kvStore } from '@/platform/storage';

/** Host name, with a port for a test exchange. Any other stored value is invalid. */
const DOMAIN = /^[\w.-]+(:\d+)?$/;

/** Starts with the domain that worked last time. Must run before the first request is sent. */
export function restoreDomain() {
  const config = currentConfig();
  const domain = kvStore().get(lastDomainKey(config.env)) ?? '';
  if (!DOMAIN.test(domain)) return;
  replaceConfig({ ...config, environment: withDomain(config.environment, domain) });
}
