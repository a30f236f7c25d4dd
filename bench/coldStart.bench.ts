import type { Bench } from './Bench';

const SLOWDOWN = 4;
const STARTS = 5;

/** Runs in the page before anything of the app: notes when the first price is on screen. */
function watchForPrice() {
  new MutationObserver((_, observer) => {
    const figures = [...document.querySelectorAll('main span[dir=ltr]')];
    // A countdown has figures too, but no decimals.
    if (!figures.some((figure) => /^\d[\d,]*\.\d+$/.test(figure.textContent))) return;
    observer.disconnect();
    requestAnimationFrame(() => performance.mark('price'));
  }).observe(document, { childList: true, subtree: true, characterData: true });
}

/** From nothing to live prices, as on a phone that has never opened the app and on one that has. */
export const bench: Bench = async ({ open }) => {
  const page = await open('about:blank', { slowdown: SLOWDOWN });
  await page.addInitScript(watchForPrice);
  const starts: number[] = [];
  for (let start = 0; start <= STARTS; start++) {
    await page.goto('/');
    const time = await page.waitForFunction(
      () => performance.getEntriesByName('price')[0]?.startTime,
    );
    starts.push(Math.round((await time.jsonValue()) ?? 0));
  }
  const [first = 0, ...later] = starts;
  return { 'first start, ms': first, 'later starts, ms': later.join(' ') };
};
