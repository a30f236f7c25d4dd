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
import { changeConfig, windowConfig } from './windowConfig';
import { windowLook } from './windowLook';
import { keepRecommended, windowSymbols } from './windowSymbols';

let open: WindowController | null = null;
/** Action that waits for the user to grant the permission. */
let awaited: (() => Promise<unknown>) | null = null;

let last: Promise<unknown> = Promise.resolve();

/** Runs the tasks one after the other, as the user may tap faster than a window opens. */
function inTurn<T>(task: () => Promise<T>): Promise<T> {
  const turn = last.then(task, task);
  last = turn.catch(() => {});
  return turn;
}

function forget() {
  open?.close();
  open = null;
}

/**
 * Called when the window with the user's pairs is closed. Turns the switch off, unless the window
 * can open automatically at the next start.
 */
function onListGone() {
  if (!floatingWindowHost()?.canReopenAtStart) changeConfig({ enabled: false });
}

/**
 * Opens the window with the user's pairs. If a window is still open from before a reload of the
 * app, takes it over.
 */
async function openList(): Promise<boolean> {
  const takesOver = !open && (await callWindow('isRunning'));
  if (open) await callWindow('stop');
  forget();
  changeConfig({ mode: 'normal', currentPage: 0 });
  if (takesOver) {
    const { opacity, itemsPerPage, mode } = windowConfig.get();
    await callWindow('updateConfig', { opacity, itemsPerPage, mode, ...windowLook() });
    const symbols = windowSymbols();
    await callWindow('updateSymbolList', { symbols, currentPage: 0, affectedPages: [] });
    await callWindow('bringToFront');
  } else if (!(await callWindow('start', listStartArgs()))) return false;
  open = runListWindow();
  keepRecommended();
  return true;
}

/**
 * Opens or closes the window according to the current setting, so that the last of several quick
 * taps counts.
 */
async function followSwitch(): Promise<boolean> {
  const { enabled } = windowConfig.get();
  if (enabled && (!open || open.isCard) && !(await openList())) {
    changeConfig({ enabled: false });
    return false;
  }
  if (!enabled && open) {
    forget();
    await callWindow('stop');
  }
  return true;
}

function turn(enabled: boolean): Promise<boolean> {
  changeConfig({ enabled });
  return inTurn(followSwitch);
}

/**
 * Runs the action if the permission for the window is granted. Otherwise the phone asks for it, and
 * the action runs once the user has granted it and returned to the app.
 */
async function withPermission(action: () => Promise<boolean>): Promise<boolean> {
  if (await callWindow('checkPermission')) return action();
  awaited = action;
  await callWindow('requestPermission');
  return false;
}

/** Returns false if the window didn't open, or hasn't opened yet. */
export async function setWindowEnabled(enabled: boolean): Promise<boolean> {
  awaited = null;
  return enabled ? withPermission(() => turn(true)) : turn(false);
}

let isOpeningCard = false;

async function showCard(card: MarketCard): Promise<boolean> {
  if (await callWindow('isRunning')) await callWindow('stop');
  forget();
  onListGone();
  if (!(await callWindow('start', cardStartArgs(card)))) return false;
  open = runCardWindow(card);
  return true;
}

/** Opens the window as a card. Replaces a window that is already open. */
export async function openMarketCard(card: MarketCard): Promise<boolean> {
  if (isOpeningCard) return false;
  isOpeningCard = true;
  try {
    return await withPermission(() => inTurn(() => showCard(card)));
  } finally {
    isOpeningCard = false;
  }
}

/** Called when the user returns to the app, perhaps from the phone's settings. */
async function checkPermission() {
  const action = awaited;
  awaited = null;
  if (!action && !open && !windowConfig.get().enabled) return;
  const isAllowed = await callWindow('checkPermission');
  if (isAllowed) await action?.();
  else if (open || windowConfig.get().enabled) await turn(false);
}

/** Pages of the app that the user can open from the window. */
export interface WindowLinks {
  /** Returns whether the chart has opened. */
  openSymbolDetail(args: WindowEvents['openSymbolDetail']): Promise<boolean>;
  openOverlaySettings(args: WindowEvents['openOverlaySettings']): Promise<void>;
}

/** Until the app follows the window's pairs, their prices are outdated as well. */
const isLive = () =>
  open !== null &&
  hasNetwork(networkStatus.getState() ?? '') &&
  !MARKET_TYPES.some((market) => outageStoreOf(market).getState());

/**
 * Handles the events of the window, and checks the permission whenever the user returns to the app.
 */
export async function handleWindowEvents(links: WindowLinks): Promise<void> {
  const holder = floatingWindowHost();
  if (!holder) return;
  // The setting is from the last run. In browsers, its window was closed together with the app.
  if (!open && windowConfig.get().enabled) onListGone();
  await holder.listen((method, sent) => {
    const args = (sent ?? {}) as Record<string, unknown>;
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
        return open?.onMode(args.mode as WindowMode);
      case 'pageChanged':
        return open?.onPage(Number(args.page) || 0);
      case 'positionChanged':
        return log.debug(`悬浮窗位置变化: x=${args.x}, y=${args.y}`);
      case 'overlayClosed':
        forget();
        return onListGone();
      case 'checkConnection':
        open?.beat();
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
  const isWanted = () => windowConfig.get().enabled && !open;
  if (isWanted() && (await callWindow('checkPermission')))
    await inTurn(async () => isWanted() && openList());
}
