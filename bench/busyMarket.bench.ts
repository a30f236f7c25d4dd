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

/** 600 symbols with 2,000 new prices a second, on a phone four times slower than this machine. */
export const bench: Bench = async ({ open, exchange }) => {
  beginScenario(exchange(), 'busy market', {});
  const page = await open('/bench/busyMarket.html', { slowdown: 4 });
  const settle = async () => {
    await page.getByText(/BTCUSDT \d/).waitFor();
    await page.waitForTimeout(2000);
  };
  // The first time, the browser is still starting a process for the page.
  await settle();
  const loading = await longestTask(page, async () => {
    await page.reload();
    await settle();
  });
  const before = await megabytes(page);
  let frames = 0;
  const running = await longestTask(page, async () => {
    frames = await countFrames(page, SECONDS);
  });
  return {
    'longest task while loading, ms': loading.toFixed(1),
    'longest task with prices running, ms': running.toFixed(1),
    'frames drawn per second': (frames / SECONDS).toFixed(1),
    'memory at first, MB': before.toFixed(1),
    [`memory after ${SECONDS} seconds, MB`]: (await megabytes(page)).toFixed(1),
  };
};
