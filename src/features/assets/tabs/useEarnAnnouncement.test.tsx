/*
 * Runs the announcement hook in a real browser with a signed-in session. One test walks through
 * its life: no access, access, acceptance and a second visit.
 */
import { expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { openExchange } from '@/net/http/testing/openExchange';
import { signInTo } from '@/session/testing/signInTo';
import { OverlayHost } from '@/ui-kit/overlays/OverlayHost';
import '@/ui-kit/styles.css';
import { selectedAssetsTab } from './selectedAssetsTab';
import { useEarnAnnouncement } from './useEarnAnnouncement';

function Assets({ hasEarn }: { hasEarn: boolean }) {
  useEarnAnnouncement(hasEarn);
  return <OverlayHost />;
}

test('announces earn products once, and only to users who have access to them', async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  await signInTo(await openExchange());
  const announcement = page.getByRole('dialog', { name: '理财上新!' });
  const assets = await render(<Assets hasEarn={false} />);
  // Waits in real time, because an announcement that opens after a delay would escape an immediate
  // check.
  await new Promise((done) => setTimeout(done, 1200));
  expect(announcement.query()).toBeNull();

  await assets.rerender(<Assets hasEarn />);
  await expect.element(announcement).toBeVisible();
  await page.getByRole('button', { name: '立即体验' }).click();
  // Polled, since the tab may change slightly after the click.
  await expect.poll(() => selectedAssetsTab.getState()).toBe('earn');
  await assets.unmount();

  // A new mount has no component state from the first, so "once" must be remembered elsewhere.
  await render(<Assets hasEarn />);
  await new Promise((done) => setTimeout(done, 1200));
  expect(announcement.query()).toBeNull();
});
