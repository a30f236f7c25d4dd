import type { Bench } from './Bench';
import { measureBusyTime } from './mainThread';

const FRAMES = 300;
const ROUNDS = 3;

const RUNS = {
  'pan, 80 candles in view': `pan(${FRAMES}, 80)`,
  'pan, 500 candles in view': `pan(${FRAMES}, 500)`,
  'price change': `tick(${FRAMES})`,
  'pan, 80 candles and 50 drawings in view': `draw(50, 80); pan(${FRAMES}, 80, 30)`,
};

/** Runs in the page. Returns the median script time per frame, in milliseconds. */
async function measureScriptPerFrame(run: string): Promise<number> {
  const frames = new Map<number, number>();
  const original = window.requestAnimationFrame;
  window.requestAnimationFrame = (callback) =>
    original((frame) => {
      const start = performance.now();
      callback(frame);
      frames.set(frame, (frames.get(frame) ?? 0) + performance.now() - start);
    });
  // biome-ignore lint/security/noGlobalEval: evaluates only the code in `RUNS`.
  await window.eval(run);
  window.requestAnimationFrame = original;
  return [...frames.values()].sort((a, b) => a - b)[frames.size >> 1] ?? Number.NaN;
}

export const bench: Bench = async ({ openSharp }) => {
  const page = await openSharp('/bench/chart.html?n=5000');
  await page.waitForFunction('window.ready');
  /** Times per frame, by name of the run. */
  const results: Record<string, string> = {};
  for (const [name, run] of Object.entries(RUNS)) {
    await page.evaluate(run);
    const script = await page.evaluate(measureScriptPerFrame, run);
    const rounds: number[] = [];
    for (let round = 0; round < ROUNDS; round++)
      rounds.push(await measureBusyTime(page, () => page.evaluate(run)));
    const total = Math.min(...rounds) / FRAMES;
    results[name] = `${script.toFixed(2)} ms of script, ${total.toFixed(2)} ms in total`;
  }
  return results;
};
