import type { Bench } from './Bench';

const RUNS = {
  'pan, 80 candles in view': 'pan(300, 80)',
  'pan, 500 candles in view': 'pan(300, 500)',
  'a new price': 'tick(300)',
};

/** Runs on the page: adds up the script of every frame, and answers what half of them stay below. */
async function scriptPerFrame(run: string): Promise<number> {
  const frames = new Map<number, number>();
  const original = window.requestAnimationFrame;
  window.requestAnimationFrame = (callback) =>
    original((frame) => {
      const start = performance.now();
      callback(frame);
      frames.set(frame, (frames.get(frame) ?? 0) + performance.now() - start);
    });
  // biome-ignore lint/security/noGlobalEval: one of the runs above.
  await window.eval(run);
  window.requestAnimationFrame = original;
  return [...frames.values()].sort((a, b) => a - b)[frames.size >> 1] ?? Number.NaN;
}

export const bench: Bench = async ({ open }) => {
  const page = await open('/bench/chart.html?n=5000');
  await page.waitForFunction('window.ready');
  const figures: Record<string, string> = {};
  for (const [name, run] of Object.entries(RUNS)) {
    await page.evaluate(run);
    figures[name] = `${(await page.evaluate(scriptPerFrame, run)).toFixed(2)} ms a frame`;
  }
  return figures;
};
