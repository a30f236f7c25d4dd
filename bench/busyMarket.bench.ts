import type { Locator, Page } from 'playwright-core';
import { beginScenario } from '../sandbox/scenarios';
import type { Bench } from './Bench';
import { lowerQuartile, measureLongestTask } from './mainThread';

const SECONDS = Number(process.env.BENCH_SECONDS ?? 60);
const ROUNDS = 8;

async function measureMemoryMb(page: Page): Promise<number> {
  const devtools = await page.context().newCDPSession(page);
  await devtools.send('HeapProfiler.collectGarbage');
  const { usedSize } = await devtools.send('Runtime.getHeapUsage');
  await devtools.detach();
  return usedSize / 1_048_576;
}

const countFrames = (page: Page, seconds: number) =>
  page.evaluate(async (milliseconds) => {
    const end = performance.now() + milliseconds;
    let frames = 0;
    while (performance.now() < end) {
      await new Promise(requestAnimationFrame);
      frames += 1;
    }
    return frames;
  }, seconds * 1000);

/** Scrolls the list with four quick swipes. */
async function scroll(page: Page) {
  const devtools = await page.context().newCDPSession(page);
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', y?: number) =>
    devtools.send('Input.dispatchTouchEvent', { type, touchPoints: y ? [{ x: 200, y }] : [] });
  for (let stroke = 0; stroke < 4; stroke += 1) {
    await touch('touchStart', 700);
    for (let y = 650; y > 100; y -= 50) {
      await touch('touchMove', y);
      await page.waitForTimeout(10);
    }
    await touch('touchEnd');
    await page.waitForTimeout(700);
  }
  await devtools.detach();
}

/**
 * Returns where to tap. Call this before the measurement: Playwright's search for the element runs
 * in the page too and would count.
 */
async function middleOf(element: Locator): Promise<[x: number, y: number]> {
  const box = await element.boundingBox();
  if (!box) throw new Error('The element is not on the screen');
  return [box.x + box.width / 2, box.y + box.height / 2];
}

/** Taps the elements in turn. Returns the duration of the longest task, in milliseconds. */
async function measureLongestTap(page: Page, elements: readonly Locator[]) {
  const positions = await Promise.all(elements.map(middleOf));
  return measureLongestTask(page, async () => {
    for (const position of positions) {
      await page.touchscreen.tap(...position);
      await page.waitForTimeout(1200);
    }
  });
}

/**
 * Measures the market list with 600 pairs and 2,000 price updates a second, on a phone four times
 * slower than this machine.
 */
export const bench: Bench = async ({ open, exchange }) => {
  beginScenario(exchange(), 'busy market', {});
  const openList = async () => {
    const page = await open('/main/1/0', { slowdown: 4 });
    await page.getByRole('button', { name: /BTC\/USDT/ }).waitFor();
    await page.waitForTimeout(3000);
    return page;
  };
  const longestTasks = new Map<string, number[]>();
  const addResult = (when: string, milliseconds: number) =>
    longestTasks.set(when, [...(longestTasks.get(when) ?? []), milliseconds]);

  const idlePage = await openList();
  const before = await measureMemoryMb(idlePage);
  let frames = 0;
  for (let round = 0; round < ROUNDS; round += 1) {
    const run = async () => {
      frames += await countFrames(idlePage, SECONDS / ROUNDS);
    };
    addResult('while prices change', await measureLongestTask(idlePage, run));
  }
  const after = await measureMemoryMb(idlePage);
  await idlePage.context().close();

  for (let round = 0; round < ROUNDS; round += 1) {
    const page = await openList();
    const listTabs = ['Gainers', 'Losers'].map((name) => page.getByRole('tab', { name }));
    addResult('while scrolling', await measureLongestTask(page, () => scroll(page)));
    addResult('when a list is opened first', await measureLongestTap(page, listTabs));
    addResult('when a list is opened again', await measureLongestTap(page, listTabs));
    const price = page.getByRole('button', { name: 'Last price' }).last();
    addResult('when the list is sorted', await measureLongestTap(page, [price]));
    await page.context().close();
  }

  return {
    ...Object.fromEntries(
      Array.from(longestTasks, ([when, all]) => [
        `longest task ${when}, ms`,
        lowerQuartile(all).toFixed(1),
      ]),
    ),
    'frames per second': (frames / SECONDS).toFixed(1),
    'memory at the start, MB': before.toFixed(1),
    [`memory after ${SECONDS} seconds, MB`]: after.toFixed(1),
  };
};
