import { onlineManager } from '@tanstack/react-query';
import { watchForeground } from '@/platform/appLifecycle';
import { currentConfig, environmentRecord } from '@/platform/config';
import { provideFailover } from '../http/ports';
import { hasNetwork, onNetworkStatus } from '../networkMonitor';
import { DomainManager } from './DomainManager';
import { exchangeState } from './exchangeState';

/**
 * Switches to another domain when the current one fails, and keeps track of whether the exchange
 * can be reached.
 */
export function startDomainFailover() {
  const { env, environment } = currentConfig();
  const manager = new DomainManager([environment, environmentRecord(env)]);
  provideFailover({ reportFailure: (url) => manager.reportFailure(url) });
  manager.check();
  watchForeground((foreground) => (foreground ? manager.resume() : manager.pause()));
  onNetworkStatus((status) => {
    if (hasNetwork(status)) void manager.check({ knownFirst: true });
  });
  // When the exchange can be reached again, queries that have failed or become stale are reloaded.
  onlineManager.setEventListener((setOnline) =>
    exchangeState.subscribe((state) => setOnline(state === 'open')),
  );
}
