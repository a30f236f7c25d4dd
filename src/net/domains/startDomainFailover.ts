import { onlineManager } from '@tanstack/react-query';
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
import { hasNetwork, onNetworkStatus } from '../networkMonitor';
import { DomainManager } from './DomainManager';
import { exchangeState } from './exchangeState';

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
  onNetworkStatus((status) => {
    if (hasNetwork(status)) void manager.check(true);
  });
  // What failed in the meantime, or is old by then, is asked for again when the exchange is back.
  onlineManager.setEventListener((setOnline) =>
    exchangeState.subscribe((state) => setOnline(state === 'open')),
  );
}
