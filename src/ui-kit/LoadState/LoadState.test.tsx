import { QueryClient, QueryClientProvider, useQuery } from '@tanstack/react-query';
import { expect, test } from 'vitest';
import { render } from 'vitest-browser-react';
import { LoadState } from './LoadState';

const maintenanceError = Object.assign(new Error('500'), { msg: 'Maintenance until noon' });

function Coins({ load }: { load: () => Promise<string[]> }) {
  const coins = useQuery({ queryKey: ['coins'], queryFn: load, retry: false });
  return (
    <>
      <button type="button" onClick={() => coins.refetch()}>
        Refresh
      </button>
      <LoadState of={coins} loading="Loading" empty="None">
        {(names) => names.join()}
      </LoadState>
    </>
  );
}

test('shows why a query failed, then its content, which stays after a failed refresh', async () => {
  // Further responses are empty lists.
  const responses = [
    () => Promise.reject(maintenanceError),
    async () => ['BTC'],
    () => Promise.reject(maintenanceError),
  ];
  const { getByRole, getByText, container } = await render(
    <QueryClientProvider client={new QueryClient()}>
      <Coins load={() => (responses.shift() ?? (async () => []))()} />
    </QueryClientProvider>,
  );
  await expect.element(getByText(maintenanceError.msg)).toBeVisible();
  await getByRole('button', { name: '重新加载' }).click();
  await expect.element(getByText('BTC')).toBeVisible();

  await getByRole('button', { name: 'Refresh' }).click();
  await expect.poll(() => responses.length).toBe(0);
  await expect.element(getByText('BTC')).toBeVisible();
  expect(container.textContent).not.toContain(maintenanceError.msg);

  await getByRole('button', { name: 'Refresh' }).click();
  await expect.element(getByText('None')).toBeVisible();
});

test('keeps showing a list after a failed refresh, even if its status is "failed"', async () => {
  const { container } = await render(
    <LoadState of={{ status: 'failed', items: ['BTC'], refresh: () => {} }}>
      {(names) => names.join()}
    </LoadState>,
  );
  expect(container.textContent).toBe('BTC');
});
