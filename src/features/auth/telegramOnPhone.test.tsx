/*
 * Opens the Telegram sign-in page inside a fake phone shell and checks which site data the page
 * asks the shell to delete, and when. The fake shell records the calls on one channel in `calls`,
 * and `argsOf` reads them back by method. Control also goes the other way: the test emits an
 * `ended` event with the return address, and the promise from `push` then resolves with the user.
 * `calls` and `isDeleted` last for the whole file.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { openApp } from '@/app/testing/openApp';
import { push } from '@/navigation';
import { openExchange } from '@/net/http/testing/openExchange';
import { installFakeShell } from '@/platform/testing/fakeShell';

const CHANNEL = 'com.tembix/secure_webview_bridge';

interface Call {
  readonly channel: string;
  readonly method: string;
  readonly args: {
    readonly viewId?: number;
    readonly url: string;
    readonly keepsCookies?: boolean;
  };
}

const calls: Call[] = [];
let isDeleted = true;

const shell = installFakeShell(
  {
    ShellChannels: {
      // `isDeleted` is read at the time of the call, so changing it in the middle of a test
      // changes the answer to the next deletion.
      invoke(call: Call) {
        if (call.channel === CHANNEL) calls.push(call);
        return { value: call.method === 'deleteSiteData' ? isDeleted : null };
      },
      answer: () => {},
    },
    Device: { getId: () => ({ identifier: 'phone' }), getInfo: () => ({}) },
  },
  { sendsRequests: true },
);

const argsOf = (method: string) =>
  calls.filter((call) => call.method === method).map(({ args }) => args);

beforeEach(async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  // On phones, streams run through the shell. The fake shell has none, which logs warnings.
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  await openExchange();
});

test('deletes all Telegram data when the user asks for it, and everything except cookies after a sign-in', async () => {
  const app = await openApp('/login');
  const redirectUrl = 'https://www.tembix.test//telegram/callback';
  // Not awaited here, as the promise settles only when the page closes with a user.
  const user = push('/authTelegramLoginHtmlScreen', {
    title: 'Telegram',
    botId: '7',
    redirectUrl,
    origin: 'https://www.tembix.test/',
  });
  const clear = app.getByRole('button', { name: '清除登录数据' });
  await clear.click();
  await expect.element(app.getByText('登录数据已完全清除')).toBeVisible();
  // Later checks compare with this address, so the deletions and the page load must all use the
  // same one. If no deletion was recorded, `new URL('')` throws here.
  const { href } = new URL(argsOf('deleteSiteData')[0]?.url ?? '');
  expect(href).toMatch(/bot_id=7/);
  expect(argsOf('deleteSiteData')).toEqual([{ url: href, keepsCookies: false }]);

  isDeleted = false;
  await clear.click();
  await expect.element(app.getByText('清除数据时出现错误，请重试')).toBeVisible();

  await app.getByRole('button', { name: '下一步' }).click();
  await expect.poll(() => argsOf('load')[0]?.url).toBe(href);
  // The page has chosen this id, and the event must name the same view.
  const { viewId } = argsOf('load')[0] ?? {};
  // The id goes in as the number 5 and comes out as the text '5', as `TelegramUser` declares it.
  // The fields that can be null are left out.
  const telegramUser = { id: 5, first_name: 'Maya', auth_date: 1, hash: 'h' };
  const url = `${redirectUrl}#tgAuthResult=${btoa(JSON.stringify(telegramUser))}`;
  shell.emit('ShellChannels', CHANNEL, {
    id: '',
    method: 'ended',
    args: { viewId, document: 1, url },
  });
  expect(await user).toMatchObject({ id: '5' });
  expect(argsOf('deleteSiteData').at(-1)).toEqual({ url: href, keepsCookies: true });
});
