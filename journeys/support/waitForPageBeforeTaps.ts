import type { Locator, Page } from 'playwright-core';

let tap: Locator['tap'] | null = null;

/**
 * Makes every tap wait until the page has finished sliding in. Otherwise the browser scrolls to an
 * element that is still beside the screen.
 */
export function waitForPageBeforeTaps(page: Page) {
  if (tap) return;
  const locators: Locator = Object.getPrototypeOf(page.locator('html'));
  const tapImmediately = locators.tap;
  tap = async function (this: Locator, options) {
    await this.waitFor(options);
    await this.page().locator('[data-moving]').waitFor({ state: 'detached' });
    return tapImmediately.call(this, options);
  };
  locators.tap = tap;
}
