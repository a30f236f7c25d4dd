import { storeTickersOnPause } from '@/data/markets';
import { startFavourites } from '@/data/markets/favourites';
import { loadNetworkConfiguration } from '@/data/networks';
import { startPush } from '@/data/push/startPush';
import { setLookUpLoader, startOutcomeRecovery } from '@/data/sending';
import { watchSupportMessages } from '@/data/support';
import { connectFloatingWindow } from '@/features/floatingWindow';
import { preloadKline } from '@/features/kline';
import { scanAndOpen } from '@/features/scan';
import { MINUTE } from '@/lib/dates';
import { dispatchDeepLink, push, restoreLostFocus } from '@/navigation';
import { startDomainFailover } from '@/net/domains';
import { startNetworkMonitor } from '@/net/networkMonitor';
import { startTextUpdates } from '@/net/textPacks';
import { watchForeground } from '@/platform/appLifecycle';
import { initAppLinkService } from '@/platform/appLinks';
import { startAttribution } from '@/platform/attribution';
import { currentConfig } from '@/platform/config';
import { startCrashReporter } from '@/platform/crashReports';
import { describeError, log } from '@/platform/log';
import { isNativeShell } from '@/platform/shell';
import {
  listenForShortcuts,
  type ShortcutItem,
  setDefaultShortcutItems,
  startAppShortcuts,
} from '@/platform/shortcuts';
import { currentSession, refreshSignedInUser } from '@/session';
import { textPackNameOf, watchLocale } from '@/texts';
import { preloadOverlays } from '@/ui-kit/overlays/preloadOverlays';
import { refreshAdvert } from '../launch/launchAdvert';
import { preloadTabs } from '../tabs/tabScreens';
import { runStartupSteps } from './runStartupSteps';

/** Opens what the user has chosen in the menu of the app's icon. */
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

/**
 * Lets the app open without a network. Not needed in the native shell, which has all files on the
 * phone.
 */
function registerServiceWorker() {
  if (!import.meta.env.PROD || isNativeShell()) return;
  // A service worker with a different URL is installed as a new one, and downloads the texts of the
  // new language.
  watchLocale((locale) => {
    navigator.serviceWorker
      ?.register(`/serviceWorker.js?language=${textPackNameOf(locale)}`)
      .catch((error) =>
        log.warning(`Registering the service worker failed: ${describeError(error)}`),
      );
  });
}

/**
 * Reloads the user's data when the app comes to the foreground, as it may have changed on the
 * website or on another device.
 */
function keepUserUpToDate() {
  let refreshedAt = Date.now();
  watchForeground((isForeground) => {
    if (!isForeground || Date.now() - refreshedAt < MINUTE) return;
    refreshedAt = Date.now();
    void refreshSignedInUser();
  });
}

/**
 * Starts everything that can wait until the first screen is displayed. Links, notifications and
 * shortcuts come first, as the user may have opened the app with one of them.
 */
export async function startServices(firstPageReady: Promise<void>): Promise<void> {
  setLookUpLoader(async () => (await import('../lookUps')).lookUps);
  startOutcomeRecovery();
  await runStartupSteps([
    { name: 'app_links', retries: 2, action: () => initAppLinkService(dispatchDeepLink) },
    { name: 'push_notification', action: startPush },
    { name: 'app_shortcuts', action: startShortcuts },
    { name: 'network_monitor', action: startNetworkMonitor },
    { name: 'focus', action: async () => void restoreLostFocus() },
    { name: 'domains', action: async () => startDomainFailover() },
  ]);
  await firstPageReady;
  await runStartupSteps([
    {
      name: 'firebase',
      action: async () => void (await startCrashReporter(() => currentSession().uid ?? '')),
    },
    { name: 'apps_flyer', retries: 2, action: () => startAttribution(currentConfig().attribution) },
    // The user's data may have changed on another device, or the session may have ended there.
    {
      name: 'user_info',
      async action() {
        keepUserUpToDate();
        await refreshSignedInUser();
      },
    },
    { name: 'texts', action: async () => void startTextUpdates() },
    { name: 'customer_service', action: async () => watchSupportMessages() },
    { name: 'favourites', action: async () => startFavourites() },
    { name: 'overlay_window_channel', action: connectFloatingWindow },
    { name: 'tickers', action: async () => storeTickersOnPause() },
    { name: 'tabs', priority: 1, action: preloadTabs },
    { name: 'routes', priority: 1, action: async () => void (await import('../featureRoutes')) },
    {
      name: 'authenticator_key',
      priority: 2,
      action: async () => (await import('../featureRoutes')).deleteExpiredAuthenticatorKeys(),
    },
    { name: 'overlays', priority: 1, action: preloadOverlays },
    // Loaded early, because the server may no longer have this script after an update. Not part of
    // `overlays`, so that the startup prompts don't wait for it.
    {
      name: 'reload_offer',
      priority: 1,
      action: async () => void (await import('@/ui-kit/overlays/offerReload')),
    },
    { name: 'charts', priority: 1, action: preloadKline },
    // Caches the networks of all coins, in case the exchange can't send them at a later start.
    {
      name: 'networks',
      priority: 2,
      action: async () => void (await loadNetworkConfiguration()),
    },
    { name: 'advertisement', priority: 2, action: refreshAdvert },
    { name: 'offline_app', priority: 3, action: async () => registerServiceWorker() },
  ]);
}
