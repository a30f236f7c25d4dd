import { watchForeground } from '@/platform/appLifecycle';
import {
  currentConfig,
  environmentRecord,
  replaceConfig,
  routeCacheKey,
  withDomain,
} from '@/platform/config';
import { kvStore } from '@/platform/storage';
import { provideRouting } from '../http/routingPort';
import { DomainManager } from './DomainManager';

/** The next start begins with the domain that worked last. */
function restoreRoute() {
  const config = currentConfig();
  const domain = kvStore().get(routeCacheKey(config.env));
  if (domain) replaceConfig({ ...config, environment: withDomain(config.environment, domain) });
}

/** Called once, when the configuration and the store are there and before the first request leaves. */
export function startDomainFailover() {
  restoreRoute();
  const { env, environment } = currentConfig();
  const manager = new DomainManager([environment, environmentRecord(env)]);
  provideRouting({ reportFailure: (address) => manager.reportFailure(address) });
  manager.check();
  watchForeground((foreground) => (foreground ? manager.resume() : manager.pause()));
}
