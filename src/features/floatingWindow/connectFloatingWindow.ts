import * as floatingWindow from '@/data/floatingWindow';
import type { SymbolRef } from '@/data/markets';
import { push, topPageBelowLock } from '@/navigation';
import { isForeground } from '@/platform/appLifecycle';
import { log } from '@/platform/log';
import { openChart } from '@/views/markets';

const CHART = '/coinKline/:symbolType';
const SETTINGS = '/overlayWindowSettings';
const ADD_SYMBOLS = '/overlayWindowSymbols';
/** Minimum time between two charts, so that one has opened before the next tap is handled. */
const MIN_CHART_INTERVAL_MS = 800;
const FOREGROUND_TIMEOUT_MS = 2_000;
const CHART_TIMEOUT_MS = 1_000;
const POLL_INTERVAL_MS = 32;

const wait = (milliseconds: number) =>
  new Promise<void>((resolve) => setTimeout(resolve, milliseconds));

/** Returns whether the condition has become true before the timeout. */
async function waitUntil(isTrue: () => boolean, timeoutMs: number): Promise<boolean> {
  const end = performance.now() + timeoutMs;
  while (!isTrue() && performance.now() < end) await wait(POLL_INTERVAL_MS);
  return isTrue();
}

async function bringAppToFront(): Promise<boolean> {
  await floatingWindow.callWindow('bringToFront');
  return waitUntil(isForeground, FOREGROUND_TIMEOUT_MS);
}

function isChartInFront({ market, symbol }: SymbolRef): boolean {
  const page = topPageBelowLock();
  return (
    page?.path === CHART &&
    page.args.symbolType === market &&
    String(page.args.symbol).toUpperCase() === symbol
  );
}

let lastOpenedAt = Number.NEGATIVE_INFINITY;

async function showChart(symbolRef: SymbolRef): Promise<boolean> {
  if (!(await bringAppToFront())) {
    log.debug('悬浮窗跳转失败: App 未能在限定时间内回到前台');
    return false;
  }
  if (isChartInFront(symbolRef)) return true;
  await wait(Math.max(0, lastOpenedAt + MIN_CHART_INTERVAL_MS - performance.now()));
  lastOpenedAt = performance.now();
  void openChart(symbolRef, { inPlace: topPageBelowLock()?.path === CHART });
  return waitUntil(() => isChartInFront(symbolRef), CHART_TIMEOUT_MS);
}

/**
 * Opens the settings of the floating window, and on top of them the page to add symbols if
 * `opensAddPage`. Doesn't open a page that is already open: after a double tap, or behind the app
 * lock.
 */
async function showSettings(opensAddPage: boolean) {
  await bringAppToFront();
  const topPath = topPageBelowLock()?.path;
  if (opensAddPage && topPath === ADD_SYMBOLS) return;
  const settings = topPath === SETTINGS ? undefined : push(SETTINGS);
  await (opensAddPage ? push(ADD_SYMBOLS) : settings);
}

/**
 * Connects taps in the floating window with pages of the app. If the app is locked, the pages open
 * behind the lock.
 */
export const connectFloatingWindow = () =>
  floatingWindow.handleWindowEvents({
    openSymbolDetail: ({ symbol, type }) => showChart({ market: type, symbol }),
    openOverlaySettings: ({ adds }) => showSettings(adds),
  });
