import type { Page } from 'playwright-core';
import { beginScenario } from '../sandbox/scenarios';
import type { Bench } from './Bench';
import { longestTask } from './longestTask';

const SECONDS = Number(process.env.BENCH_SECONDS ?? 60);

async function megabytes(page: Page): Promise<number> {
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

const LISTS = ['Gainers', 'Losers'];

/** 600 symbols with 2,000 new prices a second, on a phone four times slower than this machine. */
export const bench: Bench = async ({ open, exchange }) => {
  beginScenario(exchange(), 'busy market', {});
  const page = await open('/main/1/0', { slowdown: 4 });
  await page.getByRole('button', { name: /BTC\/USDT/ }).waitFor();
  await page.waitForTimeout(4000);
  const before = await megabytes(page);
  let frames = 0;
  const running = await longestTask(page, async () => {
    frames = await countFrames(page, SECONDS);
  });
  const after = await megabytes(page);
  const scrolling = await longestTask(page, async () => {
    await page.mouse.move(200, 500);
    for (let step = 0; step < 20; step += 1) {
      await page.mouse.wheel(0, 300);
      await page.waitForTimeout(100);
    }
  });
  const turning = await longestTask(page, async () => {
    for (const name of LISTS) {
      await page.getByRole('tab', { name }).tap();
      await page.waitForTimeout(1500);
    }
  });
  return {
    'longest task with prices running, ms': running.toFixed(1),
    'longest task while scrolling, ms': scrolling.toFixed(1),
    'longest task at a change of the list, ms': turning.toFixed(1),
    'frames drawn per second': (frames / SECONDS).toFixed(1),
    'memory at first, MB': before.toFixed(1),
    [`memory after ${SECONDS} seconds, MB`]: after.toFixed(1),
  };
};
