import { expect, test, vi } from 'vitest';
import { openApp } from '@/app/testing/openApp';
import { loadSymbols } from '@/data/markets';
import { openExchange } from '@/net/http/testing/openExchange';
import { signInTo } from '@/session/testing/signInTo';

test('lists an address of a renamed coin under the name that users know', async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  const exchange = await openExchange();
  await signInTo(exchange);
  await loadSymbols('spot');
  const address = '0x52908400098527886E0F7030069857D2E4169EE7';
  const saved = { id: 1, symbol: 'LUNA', symbolV2: 'LUNA', mainChain: 'ERC20', address };
  const response = {
    path: '/spot/api/addr/address_list',
    code: '0',
    data: { addressList: [saved] },
  };
  await exchange.beginScenario('default', { responses: [{ ...response, times: 99 }] });
  const app = await openApp('/dwAddressListScreen');
  await expect.element(app.getByText('LUNC', { exact: true })).toBeVisible();
});
