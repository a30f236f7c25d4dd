import { QueryObserver } from '@tanstack/react-query';
import { expect, onTestFinished, test, vi } from 'vitest';
import { createQueryClient, retryUntilLoaded } from './createQueryClient';
import { fetchLatest } from './fetchLatest';
import { reloadVisibleData } from './reloadVisibleData';

test('finishes a reload after the first failure of a query that keeps retrying', async () => {
  const client = createQueryClient();
  const fetchTabs = vi.fn(async () => 'tabs');
  const tabs = new QueryObserver(client, {
    queryKey: ['tabs'],
    queryFn: fetchTabs,
    ...retryUntilLoaded,
  });
  onTestFinished(tabs.subscribe(() => {}));
  expect(await reloadVisibleData(client)).toBe(true);
  fetchTabs.mockRejectedValueOnce(new Error('gone'));
  expect(await reloadVisibleData(client)).toBe(false);
  // The query is waiting for its next attempt. The reload starts that attempt immediately.
  expect(await reloadVisibleData(client)).toBe(true);
});

test("requests the latest data even if the device's clock was set back", async () => {
  const client = createQueryClient();
  const terms = { queryKey: ['terms'], queryFn: async () => 'new' };
  client.setQueryData(terms.queryKey, 'old', { updatedAt: Date.now() + 3_600_000 });
  expect(await fetchLatest(client, terms)).toBe('new');
});

test('requests the latest data again if an older request is in flight, and finishes a pending reload with it', async () => {
  const client = createQueryClient();
  const queryFn = vi.fn(async () => 'new').mockResolvedValueOnce('old');
  const terms = { queryKey: ['terms'], queryFn };
  const observer = new QueryObserver(client, terms);
  onTestFinished(observer.subscribe(() => {}));
  await expect.poll(() => observer.getCurrentResult().data).toBe('old');
  queryFn.mockReturnValueOnce(new Promise(() => {}));
  const reload = reloadVisibleData(client);
  expect(await fetchLatest(client, terms)).toBe('new');
  expect(await reload).toBe(true);
});
