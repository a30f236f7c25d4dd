import type { Locator, Page } from 'playwright-core';

export const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

/** Some shortcuts have the names of tabs. */
export const mainTab = (page: Page, name: string) =>
  page.getByRole('navigation').getByRole('button', { name, exact: true });

export const tab = (page: Page, name: string) => page.getByRole('tab', { name, exact: true });

export const dialog = (page: Page, name: string) => page.getByRole('dialog', { name });

/** A text on the page on top: those below are still there. A string has to be all of it. */
export const shown = (page: Page, text: string | RegExp) =>
  page
    .getByText(text, typeof text === 'string' ? { exact: true } : {})
    .locator('visible=true')
    .first();

export const isShown = (page: Page, text: string | RegExp) => shown(page, text).waitFor();

export const isAt = (page: Page, path: string) => page.waitForURL((url) => url.pathname === path);

/** Where something lies once it has come to rest: for fingers that don't just tap it. */
export async function boxOf(part: Locator) {
  await part.tap({ trial: true });
  const box = await part.boundingBox();
  if (!box) throw new Error('It has gone');
  return box;
}

/** The first price on the page, live or not. */
export const firstPrice = (page: Page) =>
  page
    .getByRole('main')
    .getByText(/^\d[\d,]*\.\d+$/)
    .first();

/**
 * Long enough for what would come next, if it were to come. It is a person's pause, too: a tap right
 * after a change is taken for one more tap at what was there before.
 */
export const settle = (page: Page) => page.waitForTimeout(1500);
