import { routes as appRoutes } from '@/app/routes';
import { canonicalCoinName, startMarkets } from '@/data/markets';
import { selectAssetsTab } from '@/features/assets';
import { offerFuturesAccount } from '@/features/futures';
import { type NumberSymbols, numberSymbolsOf, setNumberSymbols } from '@/lib/numbers';
import { orElse, record, text } from '@/lib/read';
import {
  installScreens,
  loadTopScreen,
  pressBack,
  provideOtherScreens,
  provideToNavigation,
  startNavigation,
} from '@/navigation';
import { restoreDomain } from '@/net/domains';
import { provideToast, startDebugProxy } from '@/net/http';
import { watchBackButton } from '@/platform/backButton';
import { createAppConfig, installConfig } from '@/platform/config';
import { describeError, log } from '@/platform/log';
import { startOrientationPolicy } from '@/platform/orientation';
import { initSecureStore } from '@/platform/secureStorage';
import { isNativeShell } from '@/platform/shell';
import { invokeShell } from '@/platform/shellChannel';
import { initKvStore, loadCachedResponses } from '@/platform/storage';
import { initSession, onSessionEnd } from '@/session';
import { initTexts } from '@/texts';
import { keepFieldInView } from '@/ui-kit/Field/keepFieldInView';
import { UserLeftError } from '@/ui-kit/LoadingOverlay/blockPageWhile';
import { removePageOverlays } from '@/ui-kit/overlays/openOverlay';
import { showToast } from '@/ui-kit/Toast/showToast';
import { initTheme } from '@/ui-kit/theme';
import { loadSharedCode } from './loadSharedCode';
import { reloadIfInterrupted } from './reloadIfInterrupted';

function logUncaughtErrors() {
  const write = (error: unknown) => {
    log.debug(`捕获到全局异常: ${describeError(error)}`);
    if (error instanceof Error && error.stack) log.debug(error.stack);
  };
  addEventListener('error', (event) => write(event.error ?? event.message));
  addEventListener('unhandledrejection', (event) => {
    if (event.reason instanceof UserLeftError) event.preventDefault();
    else write(event.reason);
  });
}

const readSymbols = record({
  decimalSeparator: orElse(text, '.'),
  groupingSeparator: orElse(text, ','),
});

/**
 * Returns the separators for numbers. Android has its own setting for them, which can differ from
 * the language of the web view.
 */
async function readNumberSymbols(): Promise<NumberSymbols> {
  const readBrowserSymbols = () => numberSymbolsOf(navigator.language);
  if (!isNativeShell()) return readBrowserSymbols();
  try {
    const symbols = await invokeShell('decimal_separation', 'getDecimalFormatSymbol');
    return readSymbols(symbols ?? {});
  } catch (error) {
    log.warning(`Reading the phone's number format failed: ${describeError(error)}`);
    return readBrowserSymbols();
  }
}

async function loadOtherScreens() {
  const [{ featureRoutes }] = await Promise.all([import('@/app/featureRoutes'), loadSharedCode()]);
  return featureRoutes;
}

/** Connects the overlays with modules that can't import them. */
function startOverlays() {
  provideToast(showToast);
  // Closes open sheets when the session ends, as they show the user's data.
  onSessionEnd(() => removePageOverlays());
}

/** Prepares the first screen. Everything that can wait is in `startServices`. */
export async function start(): Promise<void> {
  logUncaughtErrors();
  reloadIfInterrupted();
  installConfig(createAppConfig());
  void startOrientationPolicy();
  await initKvStore();
  initTheme();
  await startDebugProxy();
  restoreDomain();
  // The markets are the same for all users, so load them while the rest is being prepared.
  startMarkets();
  const [symbols] = await Promise.all([
    readNumberSymbols(),
    initTexts(),
    initSecureStore(),
    loadCachedResponses(),
  ]);
  setNumberSymbols(symbols);
  initSession();
  provideToNavigation({
    offerFuturesAccount,
    selectAssetsTab,
    canonicalCoinName,
  });
  startOverlays();
  installScreens(appRoutes);
  provideOtherScreens(loadOtherScreens);
  startNavigation();
  keepFieldInView();
  void watchBackButton(() => pressBack() === 'leave');
  await loadTopScreen();
}
