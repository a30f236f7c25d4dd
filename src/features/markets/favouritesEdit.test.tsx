/*
 * Runs the edit page in a browser with a test exchange, and takes it through a failed save and a
 * successful one. Signing in and adding the favourites come before opening the page, so that it
 * has three symbols to arrange.
 */
import { expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { openApp } from '@/app/testing/openApp';
import { startMarkets } from '@/data/markets';
import { addFavourites, startFavourites } from '@/data/markets/favourites';
import { openExchange } from '@/net/http/testing/openExchange';
import { signInTo } from '@/session/testing/signInTo';

test("keeps the page open if the new order can't be saved, and saves it at the next try", async () => {
  for (const level of ['debug', 'warn'] as const) {
    vi.spyOn(console, level).mockImplementation(() => {});
  }
  const exchange = await openExchange();
  startFavourites();
  await signInTo(exchange);
  startMarkets();
  await addFavourites('spot', ['SOLUSDT', 'ADAUSDT', 'XRPUSDT']);

  await openApp('/marketCollectionsEditScreen');
  await page.getByRole('tab', { name: '现货' }).click();
  // Reads the displayed order from the labels of the checkboxes, skipping those without one. It
  // queries the page at each call, so `expect.poll` can repeat it.
  const names = () =>
    page
      .getByRole('checkbox')
      .elements()
      .map((box) => box.getAttribute('aria-label') ?? '')
      .filter(Boolean);
  await expect.poll(names).toEqual(['SOLUSDT', 'ADAUSDT', 'XRPUSDT']);
  await page.getByRole('button', { name: '置顶 XRPUSDT' }).click();
  // Begins after the list has loaded and been rearranged, so that the failure hits the save.
  await exchange.beginScenario('no network');
  await page.getByRole('button', { name: '完成' }).click();
  await expect.element(page.getByText('修改未能保存，请重试。')).toBeVisible();
  // XRPUSDT is still first: the draft has outlived the failed save.
  expect(names()).toEqual(['XRPUSDT', 'SOLUSDT', 'ADAUSDT']);

  await exchange.beginScenario('default');
  await page.getByRole('button', { name: '完成' }).click();
  await expect.poll(() => location.pathname).not.toContain('marketCollections');
});
