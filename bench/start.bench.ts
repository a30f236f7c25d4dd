import type { Page } from 'playwright-core';
import type { Bench } from './Bench';

const SLOWDOWN = 4;
const ROUNDS = 5;
const PAGES = { app: '/', 'bare page': '/bench/price.html' };
const CONNECTIONS = {
  'fast connection': { latency: 0, downloadThroughput: -1, uploadThroughput: -1 },
  '150 ms latency and 1.6 Mbit/s': {
    latency: 150,
    downloadThroughput: 200_000,
    uploadThroughput: 100_000,
  },
};

/** Runs in the page before any script of the app. Marks when the first price is displayed. */
function watchForPrice() {
  new MutationObserver((_, observer) => {
    const spans = [...document.querySelectorAll('main span[dir=ltr]')];
    // Countdowns match the selector too, but have no decimals.
    if (!spans.some((span) => /^\d[\d,]*\.\d+$/.test(span.textContent))) return;
    observer.disconnect();
    requestAnimationFrame(() => performance.mark('price'));
  }).observe(document, { childList: true, subtree: true, characterData: true });
}

async function measureTimeToPrice(page: Page, path: string): Promise<number> {
  await page.goto(path);
  const time = await page.waitForFunction(
    () => performance.getEntriesByName('price')[0]?.startTime,
  );
  return Math.round((await time.jsonValue()) ?? 0);
}

/**
 * Measures the time until the first price is displayed, on the first start of the app and on the
 * next one. The bare page, with React and a single price, shows the lower limit.
 */
export const bench: Bench = async ({ open }) => {
  const starts = new Map<string, number[]>();
  const addResult = (name: string, time: number) =>
    starts.set(name, [...(starts.get(name) ?? []), time]);

  // Alternate between the cases, so that other programs on this machine affect all of them alike.
  for (let round = 0; round < ROUNDS; round += 1) {
    for (const [connection, conditions] of Object.entries(CONNECTIONS)) {
      for (const [name, path] of Object.entries(PAGES)) {
        const page = await open('about:blank', { slowdown: SLOWDOWN });
        const devtools = await page.context().newCDPSession(page);
        await devtools.send('Network.emulateNetworkConditions', { offline: false, ...conditions });
        await page.addInitScript(watchForPrice);
        addResult(`${name}, first start, ${connection}`, await measureTimeToPrice(page, path));
        addResult(`${name}, next start, ${connection}`, await measureTimeToPrice(page, path));
        await page.context().close();
      }
    }
  }
  return Object.fromEntries(
    Array.from(starts, ([name, times]) => [`${name}, ms`, Math.min(...times)]),
  );
};
