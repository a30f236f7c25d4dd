import { expect, test } from 'vitest';
import { openPhone } from './support/openPhone';
import { button, mainTab, settle, waitForPath } from './support/pageElements';
import { signIn } from './support/signIn';

test('opens a page from a link, keeps it after a reload, and goes back to the tab pages', async () => {
  const { page } = await openPhone('/settings');
  await page.getByRole('heading').waitFor();

  await page.reload();
  await waitForPath(page, '/settings');
  await page.getByRole('heading').waitFor();

  await page.goBack();
  await waitForPath(page, '/main');
  await page.goForward();
  await waitForPath(page, '/settings');
});

test("leads a user who isn't signed in to the sign-in page when a link needs an account", async () => {
  const { page } = await openPhone('/app/kyc');
  await waitForPath(page, '/login');
  await page.goBack();
  await waitForPath(page, '/main');
});

test('shows an error page for an unknown link, with a way back', async () => {
  const { page } = await openPhone('/nowhere');
  await page.getByRole('heading', { name: '页面不存在' }).waitFor();
  await button(page, '返回').last().tap();
  await waitForPath(page, '/main');
  await page.getByText('页面不存在').waitFor({ state: 'detached' });
});

test('applies the parameters of a link only once, and keeps later choices after a reload', async () => {
  const { page } = await openPhone('/main/3/1?symbol=ETHUSDT&side=SELL');
  const side = (name: string) => page.getByRole('button', { name, exact: true, pressed: true });
  await side('卖出').waitFor();
  expect(page.url()).toMatch(/\/main\/3\/1$/);
  await mainTab(page, '行情').tap();
  await waitForPath(page, '/main/1/1');

  await page.reload();
  await waitForPath(page, '/main/1/1');
  await mainTab(page, '现货').tap();
  await side('买入').waitFor();
  await page.getByRole('button', { name: /^ETH\/USDT/ }).waitFor();
  await page.reload();
  await side('买入').waitFor();
});

test("stays in the app when other sites have filled the browser's history", async () => {
  const { page } = await openPhone('/');
  const chart = new URL('/coinKline/spot?symbol=BTCUSDT', page.url()).href;
  await page.route('http://elsewhere.test/', (route) =>
    route.fulfill({
      contentType: 'text/html',
      body: '<script>onclick = () => history.pushState(0, "")</script>',
    }),
  );
  await page.goto('http://elsewhere.test/');
  // Browsers keep only 50 history entries, and first drop those that the user hasn't interacted
  // with.
  for (let clicks = 0; clicks < 55; clicks += 1) await page.mouse.click(9, 9);
  await page.goto(chart);
  await button(page, '买入').last().tap();
  await page.getByRole('button', { name: '买入', pressed: true }).waitFor();
  await settle(page);
  expect(new URL(page.url()).pathname).toMatch(/^\/main\/3\//);
});

test('keeps a typed amount while the user spends an hour on another page', async () => {
  const phone = await openPhone('/futuresCopierEditCopyScreen?uid=10000002');
  const { page, beginScenario } = phone;
  beginScenario('copied trader', { amount: 0 });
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
