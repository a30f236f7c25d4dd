import type { Page } from 'playwright-core';

export const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

export const dialog = (page: Page, name: string) => page.getByRole('dialog', { name });

/** The first price on the page, live or not. */
export const firstPrice = (page: Page) =>
  page
    .getByRole('main')
    .getByText(/^\d[\d,]*\.\d+$/)
    .first();
