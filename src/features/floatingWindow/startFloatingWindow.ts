import * as floatingWindow from '@/data/floatingWindow';
import type { Listed } from '@/data/markets';
import { pageInFront, push } from '@/navigation';
import { isForeground } from '@/platform/appLifecycle';
import { log } from '@/platform/log';
import { openChart } from '@/views/markets';

const CHART = '/coinKline/:symbolType';
const SETTINGS = '/overlayWindowSettings';
const MORE_PAIRS = '/overlayWindowSymbols';
/** Further taps wait for the page that the last one has opened. */
const PAUSE_MS = 800;
const FOREGROUND_TIMEOUT_MS = 2_000;
const CHART_TIMEOUT_MS = 1_000;
const LOOK_MS = 32;

const wait = (milliseconds: number) =>
  new Promise<void>((resolve) => setTimeout(resolve, milliseconds));

/** Answers whether it has come true in time. */
async function becomesTrue(isTrue: () => boolean, timeoutMs: number): Promise<boolean> {
  const end = performance.now() + timeoutMs;
  while (!isTrue() && performance.now() < end) await wait(LOOK_MS);
  return isTrue();
}

async function comesToFront(): Promise<boolean> {
  await floatingWindow.callWindow('bringToFront');
  return becomesTrue(isForeground, FOREGROUND_TIMEOUT_MS);
}

function isChartInFront({ market, symbol }: Listed): boolean {
  const page = pageInFront();
  return (
    page?.path === CHART &&
    page.args.symbolType === market &&
    String(page.args.symbol).toUpperCase() === symbol
  );
}

let lastOpened = Number.NEGATIVE_INFINITY;

async function showChart(listed: Listed): Promise<boolean> {
  if (!(await comesToFront())) {
    log.debug('悬浮窗跳转失败: App 未能在限定时间内回到前台');
    return false;
  }
  if (isChartInFront(listed)) return true;
  await wait(Math.max(0, lastOpened + PAUSE_MS - performance.now()));
  lastOpened = performance.now();
  void openChart(listed, { inPlace: pageInFront()?.path === CHART });
  return becomesTrue(() => isChartInFront(listed), CHART_TIMEOUT_MS);
}

/** Also a second tap, and one behind the lock, finds the page that the first has opened. */
async function showSettings(adds: boolean) {
  await comesToFront();
  const shown = pageInFront()?.path;
  if (adds && shown === MORE_PAIRS) return;
  const settings = shown === SETTINGS ? undefined : push(SETTINGS);
  await (adds ? push(MORE_PAIRS) : settings);
}

/** Leads from the window to the pages of the app. A lock stays over them until it is opened. */
export const startFloatingWindow = () =>
  floatingWindow.startFloatingWindow({
    openSymbolDetail: ({ symbol, type }) => showChart({ market: type, symbol }),
    openOverlaySettings: ({ adds }) => showSettings(adds),
  });
