import { QueryObserver } from '@tanstack/react-query';
import { expect, onTestFinished, test, vi } from 'vitest';
import { askLatest } from './askLatest';
import { createQueryClient, untilLoaded } from './createQueryClient';
import { reloadShown } from './reloadShown';

test('a part that keeps asking for its answer does not hold up the reload', async () => {
  const client = createQueryClient();
  const ask = vi.fn(async () => 'tabs');
  const tabs = new QueryObserver(client, { queryKey: ['tabs'], queryFn: ask, ...untilLoaded });
  onTestFinished(tabs.subscribe(() => {}));
  expect(await reloadShown(client)).toBe(true);
  ask.mockRejectedValueOnce(new Error('gone'));
  expect(await reloadShown(client)).toBe(false);
  // It is still waiting for its next try: a pull is one.
  expect(await reloadShown(client)).toBe(true);
});

test('who looks once more asks, also by a clock that was set back', async () => {
  const client = createQueryClient();
  const terms = { queryKey: ['terms'], queryFn: async () => 'new' };
  client.setQueryData(terms.queryKey, 'old', { updatedAt: Date.now() + 3_600_000 });
  expect(await askLatest(client, terms)).toBe('new');
});

test('who looks once more gets no answer that was on its way before, nor does a reload', async () => {
  const client = createQueryClient();
  const queryFn = vi.fn(async () => 'new').mockResolvedValueOnce('old');
  const terms = { queryKey: ['terms'], queryFn };
  const shown = new QueryObserver(client, terms);
  onTestFinished(shown.subscribe(() => {}));
  await expect.poll(() => shown.getCurrentResult().data).toBe('old');
  queryFn.mockReturnValueOnce(new Promise(() => {}));
  const reload = reloadShown(client);
  expect(await askLatest(client, terms)).toBe('new');
  expect(await reload).toBe(true);
});
