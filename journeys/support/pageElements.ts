import type { Locator, Page } from 'playwright-core';

export const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

/** Finds a button of the tab bar. Some shortcuts on the page have the same names. */
export const mainTab = (page: Page, name: string) =>
  page.getByRole('navigation').getByRole('button', { name, exact: true });

export const tab = (page: Page, name: string) => page.getByRole('tab', { name, exact: true });

export const dialog = (page: Page, name: string) => page.getByRole('dialog', { name });

/** Finds a text on the top page: those below stay rendered. A string must match the whole text. */
export const visibleText = (page: Page, text: string | RegExp) =>
  page
    .getByText(text, typeof text === 'string' ? { exact: true } : {})
    .locator('visible=true')
    .first();

export const waitForText = (page: Page, text: string | RegExp) => visibleText(page, text).waitFor();

export const waitForPath = (page: Page, path: string) =>
  page.waitForURL((url) => url.pathname === path);

/**
 * Returns position and size of an element once it has stopped moving. For gestures that locators
 * lack, such as double taps and swipes.
 */
export async function boxOf(element: Locator) {
  await element.tap({ trial: true });
  const box = await element.boundingBox();
  if (!box) throw new Error('The element is not on the screen any more');
  return box;
}

/** Finds the first price on the page, whether live or cached. */
export const firstPrice = (page: Page) =>
  page
    .getByRole('main')
    .getByText(/^\d[\d,]*\.\d+$/)
    .first();

/**
 * Waits long enough for anything unexpected to appear. Also needed between two taps: if the first
 * one changes the page, the app ignores the second as part of a double tap.
 */
export const settle = (page: Page) => page.waitForTimeout(1500);
