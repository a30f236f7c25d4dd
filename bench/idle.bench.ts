import type { Page, Request } from 'playwright-core';
import { SEEN_INTRODUCTIONS } from '../journeys/support/introductions';
import { signIn } from '../journeys/support/signIn';
import type { Bench } from './Bench';
import { measureIdleWork } from './mainThread';

const SLOWDOWN = 4;
/** Long enough for two slides of the home page's carousel, which turns every four seconds. */
const SECONDS = 8;
const ROUNDS = 3;
const SETTLING_MS = 6_000;

const PAGES = {
  home: '/main/0/0',
  markets: '/main/1/0',
  futures: '/main/2/0',
  spot: '/main/3/0',
  assets: '/main/4/0',
};

/**
 * Measures several rounds. Returns the one with the least work, which other programs on this
 * machine have disturbed least.
 */
async function measureIdlePage(page: Page) {
  let requests = 0;
  // Scripts don't count: the app preloads those of other pages only once.
  const count = (request: Request) => {
    if (request.resourceType() === 'fetch') requests += 1;
  };
  page.on('request', count);
  const rounds: Awaited<ReturnType<typeof measureIdleWork>>[] = [];
  for (let round = 0; round < ROUNDS; round += 1) rounds.push(await measureIdleWork(page, SECONDS));
  page.off('request', count);
  const [best] = rounds.sort((one, other) => one.busy - other.busy);
  return { ...best, requests: (requests / ROUNDS / SECONDS) * 60 };
}

/**
 * Measures pages that the user only looks at: CPU time and frames per second, requests per minute.
 */
export const bench: Bench = async ({ open, exchange }) => {
  const page = await open('/login', { slowdown: SLOWDOWN, locale: 'zh-CN' });
  await page.evaluate((entries) => {
    for (const [key, value] of Object.entries(entries))
      localStorage.setItem(`tembix:${key}`, value);
  }, SEEN_INTRODUCTIONS);
  await signIn({ page, exchange: exchange() });
  // The app stores the signed-in user with a short delay. Without this pause, the reload below
  // would sign them out.
  await page.waitForTimeout(SETTLING_MS);
  const results: Record<string, string> = {};
  for (const [name, path] of Object.entries(PAGES)) {
    await page.goto(path);
    await page.waitForTimeout(SETTLING_MS);
    const { busy = 0, frames = 0, requests } = await measureIdlePage(page);
    results[name] =
      `${busy.toFixed(0)} ms, ${frames.toFixed(0)} frames, ${requests.toFixed(0)} requests`;
  }
  return results;
};
