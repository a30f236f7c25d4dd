import { expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { openExchange } from '@/net/http/testing/openExchange';
import { AccountView } from '@/session';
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
  'what the %s account is worth is told by its own sum, not by the list below',
  async (_, Page, data, list) => {
    vi.spyOn(console, 'debug').mockImplementation(() => {});
    const exchange = await openExchange();
    await signInTo(exchange);
    const code = '0';
    await exchange.begin('default', {
      answers: [
        { path: '/spot/api/finance/total_account_balance', code, data, times: 99 },
        { path: list, code, data: { allCoinMap: {}, accountList: [] }, times: 99 },
      ],
    });
    await render(
      <AccountView>
        <Page />
      </AccountView>,
    );
    await expect.element(page.getByRole('banner')).toHaveTextContent('1,234.50');
  },
);
