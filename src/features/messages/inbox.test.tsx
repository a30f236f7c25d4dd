import { expect, test, vi } from 'vitest';
import { openApp } from '@/app/testing/openApp';
import { holdAnswer } from '@/net/http/testing/holdAnswer';
import { openExchange } from '@/net/http/testing/openExchange';
import { signInTo } from '@/session/testing/signInTo';

test('messages can be read while all of them are being marked as read', async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  await signInTo(await openExchange());
  const app = await openApp('/messageCenter');
  const unread = app.getByRole('img', { name: '未读' });
  await expect.element(unread.first()).toBeVisible();
  const letCome = holdAnswer('message_update_status');
  await app.getByRole('button', { name: '全部已读' }).click();
  const [, other] = app.getByRole('tab').all();
  await other?.click();
  await expect.element(other ?? null).toHaveAttribute('aria-selected', 'true');
  letCome();
  await expect.element(unread).not.toBeInTheDocument();
});
