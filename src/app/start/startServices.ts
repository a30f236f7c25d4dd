import { keepTickers } from '@/data/markets';
import { startFavourites } from '@/data/markets/favourites';
import { loadConfiguration } from '@/data/networks';
import { startPush } from '@/data/push/startPush';
import { provideLookUps, resumeSending } from '@/data/sending';
import { watchCustomerService } from '@/data/support';
import { startFloatingWindow } from '@/features/floatingWindow';
import { preloadKline } from '@/features/kline';
import { scanAndOpen } from '@/features/scan';
import { MINUTE } from '@/lib/dates';
import { dispatchDeepLink, keepFocus, push } from '@/navigation';
import { watchDomains } from '@/net/domains';
import { startNetworkMonitor } from '@/net/networkMonitor';
import { startTextUpdates } from '@/net/textPacks';
import { watchForeground } from '@/platform/appLifecycle';
import { initAppLinkService } from '@/platform/appLinks';
import { startAttribution } from '@/platform/attribution';
import { currentConfig } from '@/platform/config';
import { startCrashReporter } from '@/platform/crashReports';
import { errorText, log } from '@/platform/log';
import { isNativeShell } from '@/platform/shell';
import {
  listenForShortcuts,
  type ShortcutItem,
  setDefaultShortcutItems,
  startAppShortcuts,
} from '@/platform/shortcuts';
import { currentSession, refreshSignedInUser } from '@/session';
import { packOf, watchLocale } from '@/texts';
import { preloadOverlays } from '@/ui-kit/overlays/preloadOverlays';
import { refreshAdvert } from '../launch/launchAdvert';
import { preloadTabs } from '../tabs/tabScreens';
import { runStartupSteps } from './runStartupSteps';

/** Does what was chosen in the menu of the app's icon. */
async function openShortcut({ type }: ShortcutItem): Promise<void> {
  if (type === 'scan') await scanAndOpen();
  if (type === 'qrcode_payment')
    await push('/depositTabScreen', { initialType: 'internalTransfer' });
}

async function startShortcuts() {
  await startAppShortcuts();
  listenForShortcuts(openShortcut);
  await setDefaultShortcutItems();
}

/** Lets the app open without a network. Its native shell has all files on the phone already. */
function keepAppOffline() {
  if (!import.meta.env.PROD || isNativeShell()) return;
  // A worker with another address is another one, which fetches the texts of the new language.
  watchLocale((locale) => {
    navigator.serviceWorker
      ?.register(`/serviceWorker.js?language=${packOf(locale)}`)
      .catch((error) => log.warning(`offline app: ${errorText(error)}`));
  });
}

/** Whoever comes back may have changed something on the website, or on another device. */
function keepUserUpToDate() {
  let askedAt = Date.now();
  watchForeground((isInFront) => {
    if (!isInFront || Date.now() - askedAt < MINUTE) return;
    askedAt = Date.now();
    void refreshSignedInUser();
  });
}

/** What can wait until the first screen stands; first what the user may have come by. */
export async function startServices(whenFilled: Promise<void>): Promise<void> {
  provideLookUps(async () => (await import('../lookUps')).lookUps);
  resumeSending();
  await runStartupSteps([
    { name: 'app_links', retries: 2, action: () => initAppLinkService(dispatchDeepLink) },
    { name: 'push_notification', action: startPush },
    { name: 'app_shortcuts', action: startShortcuts },
    { name: 'network_monitor', action: startNetworkMonitor },
    { name: 'focus', action: async () => void keepFocus() },
    { name: 'domains', action: async () => watchDomains() },
  ]);
  await whenFilled;
  await runStartupSteps([
    {
      name: 'firebase',
      action: async () => void (await startCrashReporter(() => currentSession().uid ?? '')),
    },
    { name: 'apps_flyer', retries: 2, action: () => startAttribution(currentConfig().attribution) },
    // It may have changed on another device, or the session ended there.
    {
      name: 'user_info',
      async action() {
        keepUserUpToDate();
        await refreshSignedInUser();
      },
    },
    { name: 'texts', action: async () => void startTextUpdates() },
    { name: 'customer_service', action: async () => watchCustomerService() },
    { name: 'favourites', action: async () => startFavourites() },
    { name: 'overlay_window_channel', action: startFloatingWindow },
    { name: 'tickers', action: async () => keepTickers() },
    { name: 'tabs', priority: 1, action: preloadTabs },
    { name: 'routes', priority: 1, action: async () => void (await import('../featureRoutes')) },
    {
      name: 'authenticator_key',
      priority: 2,
      action: async () => (await import('../featureRoutes')).forgetOldKeys(),
    },
    { name: 'overlays', priority: 1, action: preloadOverlays },
    // After an update the server may lack it. News wait for the overlays, and not for this.
    {
      name: 'reload_offer',
      priority: 1,
      action: async () => void (await import('@/ui-kit/overlays/offerReload')),
    },
    { name: 'charts', priority: 1, action: preloadKline },
    // Kept for a day on which the exchange can't tell them.
    {
      name: 'networks',
      priority: 2,
      action: async () => void (await loadConfiguration()),
    },
    { name: 'advertisement', priority: 2, action: refreshAdvert },
    { name: 'offline_app', priority: 3, action: async () => keepAppOffline() },
  ]);
}
