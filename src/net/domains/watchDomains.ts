import { onlineManager } from '@tanstack/react-query';
import { watchForeground } from '@/platform/appLifecycle';
import { currentConfig, environmentRecord } from '@/platform/config';
import { provideRouting } from '../http/ports';
import { hasNetwork, onNetworkStatus } from '../networkMonitor';
import { DomainManager } from './DomainManager';
import { exchangeState } from './exchangeState';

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
