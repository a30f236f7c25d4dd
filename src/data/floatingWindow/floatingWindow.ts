import { MARKET_TYPES, silenceOf } from '@/data/markets';
import { hasNetwork, networkStatus } from '@/net/networkMonitor';
import { watchForeground } from '@/platform/appLifecycle';
import { windowHolder } from '@/platform/floatingWindow';
import { log } from '@/platform/log';
import type { WindowEvents, WindowMode } from '@/windowPage/protocol';
import { callWindow } from './callWindow';
import {
  cardStart,
  followCard,
  followList,
  listStart,
  type MarketCard,
  type OpenWindow,
} from './OpenWindow';
import { changeConfig, windowConfig } from './windowConfig';
import { windowLook } from './windowLook';
import { keepRecommended, windowSymbols } from './windowSymbols';

let open: OpenWindow | null = null;
/** What the user wanted when the permission was missing. */
let awaited: (() => Promise<unknown>) | null = null;

let last: Promise<unknown> = Promise.resolve();

/** Taps that come faster than a window opens are answered one after the other. */
function inTurn<T>(task: () => Promise<T>): Promise<T> {
  const turn = last.then(task, task);
  last = turn.catch(() => {});
  return turn;
}

function forget() {
  open?.close();
  open = null;
}

/** Where the window comes back by itself, the switch stays on for the next start. */
function onListGone() {
  if (!windowHolder()?.returns) changeConfig({ enabled: false });
}

/** A window that an earlier page of the app has left is taken over. */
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
  } else if (!(await callWindow('start', listStart()))) return false;
  open = followList();
  keepRecommended();
  return true;
}

/** The window follows the switch as it is by now: of several quick taps the last one counts. */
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

/** Without the permission the phone asks for it, and what was wanted comes once the user is back with it. */
async function withPermission(action: () => Promise<boolean>): Promise<boolean> {
  if (await callWindow('checkPermission')) return action();
  awaited = action;
  await callWindow('requestPermission');
  return false;
}

/** Answers false when the window didn't open, or not yet. */
export async function switchWindow(enabled: boolean): Promise<boolean> {
  awaited = null;
  return enabled ? withPermission(() => turn(true)) : turn(false);
}

let isOpeningCard = false;

async function showCard(card: MarketCard): Promise<boolean> {
  if (await callWindow('isRunning')) await callWindow('stop');
  forget();
  onListGone();
  if (!(await callWindow('start', cardStart(card)))) return false;
  open = followCard(card);
  return true;
}

/** Opens the window as a card, in the place of what it shows. */
export async function openMarketCard(card: MarketCard): Promise<boolean> {
  if (isOpeningCard) return false;
  isOpeningCard = true;
  try {
    return await withPermission(() => inTurn(() => showCard(card)));
  } finally {
    isOpeningCard = false;
  }
}

/** The user comes back, perhaps from the phone's settings. */
async function checkPermission() {
  const action = awaited;
  awaited = null;
  if (!action && !open && !windowConfig.get().enabled) return;
  const isAllowed = await callWindow('checkPermission');
  if (isAllowed) await action?.();
  else if (open || windowConfig.get().enabled) await turn(false);
}

/** What the window asks of the app's pages. */
export interface WindowLinks {
  /** Answers whether the chart is there. */
  openSymbolDetail(args: WindowEvents['openSymbolDetail']): Promise<boolean>;
  openOverlaySettings(args: WindowEvents['openOverlaySettings']): Promise<void>;
}

/** Before the app follows the window's pairs, what stands there is old too. */
const isLive = () =>
  open !== null &&
  hasNetwork(networkStatus.getState() ?? '') &&
  !MARKET_TYPES.some((market) => silenceOf(market).getState());

/** Listens to the window, and to the user's return. */
export async function startFloatingWindow(links: WindowLinks): Promise<void> {
  const holder = windowHolder();
  if (!holder) return;
  // Of the last run, which took its window along.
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

/** Brings back the window that was there when the app was left; once in a run. */
export async function restoreFloatingWindow(): Promise<void> {
  if (isRestored || !windowHolder()?.returns) return;
  isRestored = true;
  const isWanted = () => windowConfig.get().enabled && !open;
  if (isWanted() && (await callWindow('checkPermission')))
    await inTurn(async () => isWanted() && openList());
}
