import { MARKET_TYPES, outageStoreOf } from '@/data/markets';
import { hasNetwork, networkStatus } from '@/net/networkMonitor';
import { watchForeground } from '@/platform/appLifecycle';
import { floatingWindowHost } from '@/platform/floatingWindow';
import { log } from '@/platform/log';
import type { WindowEvents, WindowMode } from '@/windowPage/protocol';
import { callWindow } from './callWindow';
import {
  cardStartArgs,
  listStartArgs,
  type MarketCard,
  runCardWindow,
  runListWindow,
  type WindowController,
} from './WindowController';
import { windowAppearance } from './windowAppearance';
import { changeConfig, windowConfig } from './windowConfig';
import { storeRecommended, windowSymbols } from './windowSymbols';

let openWindow: WindowController | null = null;
/** Action that waits for the user to grant the permission. */
let pendingAction: (() => Promise<unknown>) | null = null;

let lastTask: Promise<unknown> = Promise.resolve();

/** Runs the tasks one after the other, as the user may tap faster than a window opens. */
function enqueue<T>(task: () => Promise<T>): Promise<T> {
  const result = lastTask.then(task, task);
  lastTask = result.catch(() => {});
  return result;
}

function releaseWindow() {
  openWindow?.close();
  openWindow = null;
}

/**
 * Called when the window with the user's symbols is closed. Turns the switch off, unless the window
 * can open automatically at the next start.
 */
function onListWindowClosed() {
  if (!floatingWindowHost()?.canReopenAtStart) changeConfig({ enabled: false });
}

/**
 * Opens the window with the user's symbols. If a window is still open from before a reload of the
 * app, takes it over.
 */
async function openListWindow(): Promise<boolean> {
  const takesOver = !openWindow && (await callWindow('isRunning'));
  if (openWindow) await callWindow('stop');
  releaseWindow();
  changeConfig({ mode: 'normal', currentPage: 0 });
  if (takesOver) {
    // Go to the first page before changing the page size: otherwise the window's old page may no
    // longer exist, and the window reports another one.
    const symbols = windowSymbols();
    await callWindow('updateSymbolList', { symbols, currentPage: 0, affectedPages: [] });
    const { opacity, itemsPerPage, mode } = windowConfig.get();
    await callWindow('updateConfig', { opacity, itemsPerPage, mode, ...windowAppearance() });
    await callWindow('bringToFront');
  } else if (!(await callWindow('start', listStartArgs()))) return false;
  openWindow = runListWindow();
  storeRecommended();
  return true;
}

/**
 * Opens or closes the window according to the current setting, so that the last of several quick
 * taps counts.
 */
async function applyEnabled(): Promise<boolean> {
  const { enabled } = windowConfig.get();
  if (enabled && (!openWindow || openWindow.isCard) && !(await openListWindow())) {
    changeConfig({ enabled: false });
    return false;
  }
  if (!enabled && openWindow) {
    releaseWindow();
    await callWindow('stop');
  }
  return true;
}

function setEnabled(enabled: boolean): Promise<boolean> {
  changeConfig({ enabled });
  return enqueue(applyEnabled);
}

/**
 * Runs the action if the permission for the window is granted. Otherwise the phone asks for it, and
 * the action runs once the user has granted it and returned to the app.
 */
async function withPermission(action: () => Promise<boolean>): Promise<boolean> {
  if (await callWindow('checkPermission')) return action();
  pendingAction = action;
  await callWindow('requestPermission');
  return false;
}

/** Returns false if the window didn't open, or hasn't opened yet. */
export async function setWindowEnabled(enabled: boolean): Promise<boolean> {
  pendingAction = null;
  return enabled ? withPermission(() => setEnabled(true)) : setEnabled(false);
}

let isOpeningCard = false;

async function showCard(card: MarketCard): Promise<boolean> {
  if (await callWindow('isRunning')) await callWindow('stop');
  releaseWindow();
  onListWindowClosed();
  if (!(await callWindow('start', cardStartArgs(card)))) return false;
  openWindow = runCardWindow(card);
  return true;
}

/** Opens the window as a card. Replaces a window that is already open. */
export async function openMarketCard(card: MarketCard): Promise<boolean> {
  if (isOpeningCard) return false;
  isOpeningCard = true;
  try {
    return await withPermission(() => enqueue(() => showCard(card)));
  } finally {
    isOpeningCard = false;
  }
}

/** Called when the user returns to the app, perhaps from the phone's settings. */
async function checkPermission() {
  const action = pendingAction;
  pendingAction = null;
  if (!action && !openWindow && !windowConfig.get().enabled) return;
  const isAllowed = await callWindow('checkPermission');
  if (isAllowed) await action?.();
  else if (openWindow || windowConfig.get().enabled) await setEnabled(false);
}

/** Pages of the app that the user can open from the window. */
export interface WindowLinks {
  /** Returns whether the chart has opened. */
  openSymbolDetail(args: WindowEvents['openSymbolDetail']): Promise<boolean>;
  openOverlaySettings(args: WindowEvents['openOverlaySettings']): Promise<void>;
}

/**
 * Returns whether the window receives live prices. That needs an open window, the network, and the
 * streams of both markets.
 */
const isLive = () =>
  openWindow !== null &&
  hasNetwork(networkStatus.getState() ?? '') &&
  !MARKET_TYPES.some((market) => outageStoreOf(market).getState());

/**
 * Handles the events of the window, and checks the permission whenever the user returns to the app.
 */
export async function handleWindowEvents(links: WindowLinks): Promise<void> {
  const host = floatingWindowHost();
  if (!host) return;
  // The setting is from the last run. In browsers, its window was closed together with the app.
  if (!openWindow && windowConfig.get().enabled) onListWindowClosed();
  await host.listen((method, rawArgs) => {
    const args = (rawArgs ?? {}) as Record<string, unknown>;
    switch (method) {
      case 'openSymbolDetail':
        if (!args.symbol || !args.type) return false;
        return links.openSymbolDetail({
          symbol: String(args.symbol).toUpperCase(),
          type: args.type === 'spot' ? 'spot' : 'future',
        });
      case 'openOverlaySettings':
        return links.openOverlaySettings({ adds: args.adds === true });
      case 'modeChanged':
        log.debug(`悬浮窗模式变化: ${args.mode}`);
        return openWindow?.onMode(args.mode as WindowMode);
      case 'pageChanged':
        return openWindow?.onPage(Number(args.page) || 0);
      case 'positionChanged':
        return log.debug(`悬浮窗位置变化: x=${args.x}, y=${args.y}`);
      case 'overlayClosed':
        releaseWindow();
        return onListWindowClosed();
      case 'checkConnection':
        openWindow?.onConnectionCheck();
        return callWindow('updateConnection', { isLive: isLive() });
      default:
        throw new Error(`未实现的方法: ${method}`);
    }
  });
  watchForeground((foreground) => {
    if (foreground) void checkPermission();
  });
}

let isRestored = false;

/** Opens the window again if it was open when the app was closed. Does this only once per run. */
export async function restoreFloatingWindow(): Promise<void> {
  if (isRestored || !floatingWindowHost()?.canReopenAtStart) return;
  isRestored = true;
  const shouldOpen = () => windowConfig.get().enabled && !openWindow;
  if (shouldOpen() && (await callWindow('checkPermission')))
    await enqueue(async () => shouldOpen() && openListWindow());
}
