import { QueryObserver } from '@tanstack/react-query';
import { expect, onTestFinished, test, vi } from 'vitest';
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
