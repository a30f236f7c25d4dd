import { startPush } from '@/data/push/startPush';
import { dispatchDeepLink } from '@/navigation';
import { startNetworkMonitor } from '@/net/networkMonitor';
import { startTextUpdates } from '@/net/textPacks';
import { initAppLinkService } from '@/platform/appLinks';
import { startAttribution } from '@/platform/attribution';
import { currentConfig } from '@/platform/config';
import { startCrashReporter } from '@/platform/crashReports';
import { startAppShortcuts } from '@/platform/shortcuts';
import { currentSession } from '@/session';
import { preloadOverlays } from '@/ui-kit/overlays/preloadOverlays';
import { runStartupSteps } from './runStartupSteps';

/** What can wait until the first screen stands. */
export async function startServices(): Promise<void> {
  await runStartupSteps([
    {
      name: 'firebase',
      action: async () => void (await startCrashReporter(() => currentSession().uid ?? '')),
    },
    { name: 'push_notification', action: startPush },
    { name: 'app_links', retries: 2, action: () => initAppLinkService(dispatchDeepLink) },
    { name: 'apps_flyer', retries: 2, action: () => startAttribution(currentConfig().attribution) },
    { name: 'network_monitor', action: startNetworkMonitor },
    { name: 'app_shortcuts', action: startAppShortcuts },
    { name: 'texts', action: async () => void startTextUpdates() },
    { name: 'overlays', priority: 1, action: preloadOverlays },
  ]);
}
