import { useQuery } from '@tanstack/react-query';
import { expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { text } from '@/lib/read';
import { installScreens } from '@/navigation';
import { openPages } from '@/navigation/testing/openPages';
import { cachedResponse, cacheResponse, resetKvStore } from '@/platform/storage';
import { SessionBoundary } from '@/session';
import { persistedQuery } from '.';

const load = vi.fn(async () => 'mended');
const query = { queryKey: ['about'], ...persistedQuery('about', text, load) };

function About() {
  const { data = '…' } = useQuery({ ...query, staleTime: 60_000 });
  if (data === 'broken') throw new Error('the page can’t render this response');
  return <h1>{data}</h1>;
}

test('deletes a stored response that crashes a page, and loads it again', async () => {
  await resetKvStore();
  vi.spyOn(console, 'error').mockImplementation(() => {});
  await cacheResponse('about', 'broken');
  installScreens({ '/personalAbout': async () => About });
  await openPages('/personalAbout', { wrapper: SessionBoundary });
  await page.getByRole('button', { name: '重试' }).click();
  await expect.element(page.getByRole('heading', { name: 'mended' })).toBeVisible();
  expect(cachedResponse('about', text)).toBe('mended');
});

test('shows the last stored response while requests fail', async () => {
  await resetKvStore();
  await cacheResponse('about', 'as it was');
  load.mockRejectedValue(new Error('no response'));
  installScreens({ '/personalAbout': async () => About });
  await openPages('/personalAbout', { wrapper: SessionBoundary });
  await expect.poll(() => load.mock.calls.length).toBeGreaterThan(1);
  await expect.element(page.getByRole('heading', { name: 'as it was' })).toBeVisible();
});
