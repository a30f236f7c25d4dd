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
import { provideRouting } from '../http/ports';
import { hasNetwork, onNetworkStatus } from '../networkMonitor';
import { DomainManager } from './DomainManager';
import { exchangeState } from './exchangeState';

/** A name, with a port where a test exchange has one. Any other entry is broken. */
const DOMAIN = /^[\w.-]+(:\d+)?$/;

/** A start begins with the domain that worked last. Called before the first request leaves. */
export function restoreDomain() {
  const config = currentConfig();
  const domain = kvStore().get(routeCacheKey(config.env)) ?? '';
  if (!DOMAIN.test(domain)) return;
  replaceConfig({ ...config, environment: withDomain(config.environment, domain) });
}

/** Moves to another domain when the one in use fails, and knows whether the exchange can be reached. */
export function watchDomains() {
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
