/*
 * Renders the spot and futures pages against a scripted exchange and checks the total in their
 * banner. Each case supplies its own balance field and the path of its coin list.
 */
import { expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { openExchange } from '@/net/http/testing/openExchange';
import { SessionBoundary } from '@/session';
import { signInTo } from '@/session/testing/signInTo';
import '@/ui-kit/styles.css';
import { FuturesPage } from '../futures/FuturesPage';
import { SpotPage } from '../spot/SpotPage';

test.each([
  ['spot', SpotPage, { balanceUsdt: '1234.5' }, '/spot/api/finance/v4/account_balance'],
  [
    'futures',
    FuturesPage,
    { futuresBalanceUsdt: '1234.5' },
    '/futures/api/position/get_assets_list',
  ],
])(
  "shows the %s account's own total, not the sum of the coins listed below",
  async (_, Page, data, coinListPath) => {
    vi.spyOn(console, 'debug').mockImplementation(() => {});
    const exchange = await openExchange();
    await signInTo(exchange);
    const code = '0';
    // Both coin lists are empty, so a total summed from them could not give the expected 1,234.50.
    // The high `times` lets the pages repeat their requests.
    await exchange.beginScenario('default', {
      responses: [
        { path: '/spot/api/finance/total_account_balance', code, data, times: 99 },
        { path: coinListPath, code, data: { allCoinMap: {}, accountList: [] }, times: 99 },
      ],
    });
    await render(
      <SessionBoundary>
        <Page />
      </SessionBoundary>,
    );
    // `expect.element` retries, which gives the responses time to arrive.
    await expect.element(page.getByRole('banner')).toHaveTextContent('1,234.50');
  },
);
