import type { Locator, Page } from 'playwright-core';

let tap: Locator['tap'] | null = null;

/**
 * Makes every tap wait until the page below it has arrived. To show what it taps the browser scrolls,
 * and what is still on its way stands beside the screen.
 */
export function tapWhatHasArrived(page: Page) {
  if (tap) return;
  const locators: Locator = Object.getPrototypeOf(page.locator('html'));
  const tapAtOnce = locators.tap;
  tap = async function (this: Locator, options) {
    await this.waitFor(options);
    await this.page().locator('[data-moving]').waitFor({ state: 'detached' });
    return tapAtOnce.call(this, options);
  };
  locators.tap = tap;
}
