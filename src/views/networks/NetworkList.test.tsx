/*
 * Checks in a rendered list that the reload button appears while requests fail, and that pressing
 * it brings the networks without waiting for the next automatic retry.
 */
import { QueryClientProvider } from '@tanstack/react-query';
import { expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { createQueryClient } from '@/net/http';
import { openExchange } from '@/net/http/testing/openExchange';
import { NetworkList } from '.';

test('offers to reload the networks immediately if they fail to load', async () => {
  for (const level of ['debug', 'error'] as const) vi.spyOn(console, level).mockReturnValue();
  const exchange = await openExchange();
  // Enough failures to outlast the automatic retries, so the list can't recover before the button
  // is found.
  const failingResponse = { path: '/spot/api/common/public_info_v7', code: '500', times: 99 };
  await exchange.beginScenario('default', { responses: [failingResponse] });
  const list = await render(
    <QueryClientProvider client={createQueryClient()}>
      <NetworkList coin="USDT" direction="withdraw" onChoose={() => {}} />
    </QueryClientProvider>,
  );
  const reloadButton = list.getByRole('button', { name: '重新加载' });
  await expect.element(reloadButton).toBeVisible();
  // From here on requests succeed, so the click alone has to bring the list back.
  await exchange.beginScenario('default');
  await reloadButton.click();
  await expect.element(list.getByRole('button', { name: /^TRC20/ })).toBeVisible();
});
