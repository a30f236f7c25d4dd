/*
 * Opens the inbox with unread messages, marks all as read, and switches tabs before the exchange
 * has answered.
 */
import { expect, test, vi } from 'vitest';
import { openApp } from '@/app/testing/openApp';
import { holdResponse } from '@/net/http/testing/holdResponse';
import { openExchange } from '@/net/http/testing/openExchange';
import { signInTo } from '@/session/testing/signInTo';

test('lets the user open other messages while all of them are being marked as read', async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  await signInTo(await openExchange());
  const app = await openApp('/messageCenter');
  const unread = app.getByRole('img', { name: '未读' });
  await expect.element(unread.first()).toBeVisible();
  // Must come before the tap. Otherwise the response could arrive before the tab is switched, and
  // the test would pass even if the page were blocked.
  const release = holdResponse('message_update_status');
  await app.getByRole('button', { name: '全部已读' }).click();
  const [, secondTab] = app.getByRole('tab').all();
  await secondTab?.click();
  await expect.element(secondTab ?? null).toHaveAttribute('aria-selected', 'true');
  // The dots may disappear only after the answer, when the unread messages are fetched again.
  release();
  await expect.element(unread).not.toBeInTheDocument();
});
