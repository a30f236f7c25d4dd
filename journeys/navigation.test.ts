import { expect, test } from 'vitest';
import { openPhone } from './support/openPhone';
import { button, isAt, mainTab, settle } from './support/shown';
import { signIn } from './support/signIn';

test('pages open from links, survive a reload and go back to the tabs', async () => {
  const { page } = await openPhone('/settings');
  await page.getByRole('heading').waitFor();

  await page.reload();
  await isAt(page, '/settings');
  await page.getByRole('heading').waitFor();

  await page.goBack();
  await isAt(page, '/main');
  await page.goForward();
  await isAt(page, '/settings');
});

test('a guest who follows a link for users is asked to sign in', async () => {
  const { page } = await openPhone('/app/kyc');
  await isAt(page, '/login');
  await page.goBack();
  await isAt(page, '/main');
});

test('a link that leads nowhere says so and leads back', async () => {
  const { page } = await openPhone('/nowhere');
  await page.getByRole('heading', { name: '页面不存在' }).waitFor();
  await button(page, '返回').last().tap();
  await isAt(page, '/main');
  await page.getByText('页面不存在').waitFor({ state: 'detached' });
});

test('a link is used once: a reload keeps the tab on screen, and what the user chose since', async () => {
  const { page } = await openPhone('/main/3/1?symbol=ETHUSDT&side=SELL');
  const side = (name: string) => page.getByRole('button', { name, exact: true, pressed: true });
  await side('卖出').waitFor();
  expect(page.url()).toMatch(/\/main\/3\/1$/);
  await mainTab(page, '行情').tap();
  await isAt(page, '/main/1/1');

  await page.reload();
  await isAt(page, '/main/1/1');
  await mainTab(page, '现货').tap();
  await side('买入').waitFor();
  await page.getByRole('button', { name: /^ETH\/USDT/ }).waitFor();
  await page.reload();
  await side('买入').waitFor();
});

test('who has read much elsewhere stays in the app, though the browser drops its first pages', async () => {
  const { page } = await openPhone('/');
  const chart = new URL('/coinKline/spot?symbol=BTCUSDT', page.url()).href;
  await page.route('http://elsewhere.test/', (route) =>
    route.fulfill({
      contentType: 'text/html',
      body: '<script>onclick = () => history.pushState(0, "")</script>',
    }),
  );
  await page.goto('http://elsewhere.test/');
  // The browser keeps fifty, and first those that the user has touched.
  for (let read = 0; read < 55; read += 1) await page.mouse.click(9, 9);
  await page.goto(chart);
  await button(page, '买入').last().tap();
  await page.getByRole('button', { name: '买入', pressed: true }).waitFor();
  await settle(page);
  expect(new URL(page.url()).pathname).toMatch(/^\/main\/3\//);
});

test('who has been on another page for an hour finds his own as he has left it', async () => {
  const phone = await openPhone('/futuresCopierEditCopyScreen?uid=10000002');
  const { page, begin } = phone;
  begin('copied trader', { amount: 0 });
  await signIn(phone);
  const amount = page.getByRole('textbox', { name: '跟单金额' });
  await amount.fill('234.5');
  await page.clock.install();
  await button(page, '划转').tap();
  await amount.waitFor({ state: 'hidden' });
  await page.clock.fastForward('01:00:00');
  await page.goBack();
  await amount.waitFor();
  expect(await amount.inputValue()).toBe('234.5');
});
