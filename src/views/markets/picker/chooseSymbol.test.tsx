/*
 * Runs the symbol picker in a browser against a test exchange, covering a failed load of
 * favourites, a choice made through the history, and the trade entry in a row's menu. The setup
 * order matters: the exchange opens first, the spot symbols are then loaded from it, and the
 * overlay host is rendered last, because the picker and the sheets above it appear there. Two of
 * the tests never choose a symbol and so leave the picker open, which is why the cleanup removes
 * the remaining overlays.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { type Locator, page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { browseHistory, recordBrowse, reloadSymbols } from '@/data/markets';
import { startFavourites } from '@/data/markets/favourites';
import { openExchange } from '@/net/http/testing/openExchange';
import { completeSignIn, initSession, SessionBoundary } from '@/session';
import { OverlayHost } from '@/ui-kit/overlays/OverlayHost';
import { openedOverlays } from '@/ui-kit/overlays/openOverlay';
import '@/ui-kit/styles.css';
import { chooseSymbol } from './chooseSymbol';

const button = (name: string | RegExp) => page.getByRole('button', { name });

let exchange: Awaited<ReturnType<typeof openExchange>>;

beforeEach(async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  exchange = await openExchange();
  await reloadSymbols('spot');
  initSession();
  await render(
    <SessionBoundary>
      <OverlayHost />
    </SessionBoundary>,
  );
});
afterEach(() => {
  for (const overlay of openedOverlays.getState()) overlay.remove();
});

test('offers to reload the favourites if they fail to load', async () => {
  const path = '/spot/api/optional/list_symbolV2';
  // Set before favourites start and the user signs in, so that the first load already meets these
  // responses.
  await exchange.beginScenario('default', { responses: [{ path, times: 9 }] });
  startFavourites();
  await completeSignIn(await exchange.signIn());
  void chooseSymbol({ market: 'spot', symbol: 'BTCUSDT' });
  await page.getByRole('tab', { name: '自选' }).click();
  await expect.element(button('重新加载')).toBeVisible();
  // Drops the responses set above. The reload then succeeds with an empty list, so the empty text
  // takes the place of the button.
  await exchange.beginScenario('default');
  await button('重新加载').click();
  await expect.element(page.getByText('暂无数据')).toBeVisible();
});

test('closes the whole picker once a symbol is chosen from the history, and leaves out delisted symbols there', async () => {
  const list = { symbolType: 'spot', quote: 'USDT', tag: '' } as const;
  recordBrowse({ ...list, symbol: 'SOLUSDT' });
  // Not among the exchange's symbols, so the history has to hide it although it is recorded.
  recordBrowse({ ...list, symbol: 'GONEUSDT' });
  const pick = chooseSymbol({ market: 'spot', symbol: 'BTCUSDT' });
  await button('浏览记录').click();
  const history = page.getByRole('dialog', { name: '浏览记录' });
  await expect.element(history.getByRole('button', { name: /^SOL/ })).toBeVisible();
  // Checked after SOL has appeared. Before that, GONE would be absent merely because no rows were
  // there yet.
  await expect.element(history.getByRole('button', { name: /^GONE/ })).not.toBeInTheDocument();
  await history.getByRole('button', { name: /^SOL/ }).click();
  expect(await pick).toMatchObject({ market: 'spot', symbol: 'SOLUSDT', quote: 'USDT' });
  // Two dialogs were open, the picker and the history above it. One choice has to close both.
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument();
  // GONEUSDT was recorded last and so came first. Choosing SOLUSDT records it again, which moves
  // it to the front without a duplicate. The delisted symbol stays recorded, it just isn't shown.
  expect(browseHistory().map(({ symbol }) => symbol)).toEqual(['SOLUSDT', 'GONEUSDT']);
});

test.each([true, false])(
  'offers the trade page in the menu of a row, also in the history, only if requested: %s',
  async (offersTrading) => {
    recordBrowse({ symbolType: 'spot', symbol: 'SOLUSDT', quote: 'USDT', tag: '' });
    void chooseSymbol({ market: 'spot', symbol: 'BTCUSDT', offersTrading });
    const openMenu = async (row: Locator) => {
      await expect.element(row).toBeVisible();
      // Simulates a long press. Playwright's own actions would wait until the list stops moving.
      row.element().dispatchEvent(new PointerEvent('pointerdown', { bubbles: true }));
      // The picker, and in the second call the history, are dialogs too. The menu opened last.
      const menu = page.getByRole('dialog').last();
      await expect.element(menu.getByText('分享价格')).toBeVisible();
      // The share entry is visible by now, so a count of 0 means that the trade entry was left
      // out, not that the menu is still rendering.
      expect(menu.getByText('现货交易').elements()).toHaveLength(offersTrading ? 1 : 0);
      // Closes the menu, so that the list below it can be used for the next step.
      await userEvent.keyboard('{Escape}');
    };
    await openMenu(button(/^ETH/).first());
    await button('浏览记录').click();
    await openMenu(
      page.getByRole('dialog', { name: '浏览记录' }).getByRole('button', { name: /^SOL/ }),
    );
  },
);
