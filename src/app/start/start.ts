import { routes as appRoutes } from '@/app/routes';
import { ownCoinName, startMarkets } from '@/data/markets';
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
import { provideNotice, startDebugProxy } from '@/net/http';
import { watchBackButton } from '@/platform/backButton';
import { buildConfig, installConfig } from '@/platform/config';
import { errorText, log } from '@/platform/log';
import { startOrientationPolicy } from '@/platform/orientation';
import { initSecureStore } from '@/platform/secureStorage';
import { isNativeShell } from '@/platform/shell';
import { invokeShell } from '@/platform/shellChannel';
import { initKvStore, openKeptAnswers } from '@/platform/storage';
import { onSignedIn, startSession } from '@/session';
import { initTexts } from '@/texts';
import { keepFieldInView } from '@/ui-kit/Field/keepFieldInView';
import { HasGone } from '@/ui-kit/LoadingOverlay/whileLoading';
import { dropPageOverlays } from '@/ui-kit/overlays/openOverlay';
import { showToast } from '@/ui-kit/Toast/showToast';
import { initTheme } from '@/ui-kit/theme';
import { askAgainWhenCutOff } from './askAgainWhenCutOff';
import { loadGroundwork } from './loadLater';

/** What nobody has caught is written down; the app goes on. */
function logUncaughtErrors() {
  const write = (error: unknown) => {
    log.debug(`捕获到全局异常: ${errorText(error)}`);
    if (error instanceof Error && error.stack) log.debug(error.stack);
  };
  addEventListener('error', (event) => write(event.error ?? event.message));
  addEventListener('unhandledrejection', (event) => {
    if (event.reason instanceof HasGone) event.preventDefault();
    else write(event.reason);
  });
}

const readSymbols = record({
  decimalSeparator: orElse(text, '.'),
  groupingSeparator: orElse(text, ','),
});

/** Android's own settings can differ from what the web view says of the language. */
async function readNumberSymbols(): Promise<NumberSymbols> {
  const ofBrowser = () => numberSymbolsOf(navigator.language);
  if (!isNativeShell()) return ofBrowser();
  try {
    const answer = await invokeShell('decimal_separation', 'getDecimalFormatSymbol');
    return readSymbols(answer ?? {});
  } catch (error) {
    log.warning(`decimal_separation: ${errorText(error)}`);
    return ofBrowser();
  }
}

async function loadOtherScreens() {
  const [{ featureRoutes }] = await Promise.all([import('@/app/featureRoutes'), loadGroundwork()]);
  return featureRoutes;
}

/** Connects the kit's messages and sheets with the rooms that know nothing of each other. */
function startOverlays() {
  provideNotice(showToast);
  // Sheets that show the last user's data don't outlive the session.
  onSignedIn(() => () => dropPageOverlays());
}

/** Everything that has to be there before the first screen is drawn, and nothing else. */
export async function start(): Promise<void> {
  logUncaughtErrors();
  askAgainWhenCutOff();
  installConfig(buildConfig());
  void startOrientationPolicy();
  await initKvStore();
  initTheme();
  await startDebugProxy();
  restoreDomain();
  // What can be traded is the same for everybody: it comes while the rest gets ready.
  startMarkets();
  const [symbols] = await Promise.all([
    readNumberSymbols(),
    initTexts(),
    initSecureStore(),
    openKeptAnswers(),
  ]);
  setNumberSymbols(symbols);
  startSession();
  provideToNavigation({ offerFuturesAccount, selectAssetsTab, coinNamed: ownCoinName });
  startOverlays();
  installScreens(appRoutes);
  provideOtherScreens(loadOtherScreens);
  startNavigation();
  keepFieldInView();
  void watchBackButton(() => pressBack() === 'leave');
  await loadTopScreen();
}
