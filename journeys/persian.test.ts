import { expect, test } from 'vitest';
import { findReversedNumbers } from './support/findReversedNumbers';
import { openPhone } from './support/openPhone';
import { firstPrice, settle, tab, waitForPath, waitForText } from './support/pageElements';
import { signIn } from './support/signIn';

const PAGES = [
  '/main/1/0',
  '/main/2/0',
  '/main/3/0',
  '/main/4/0',
  '/coinKline/future?symbol=BTCUSDT',
  '/futuresCopyTraderHomeScreen?uid=20000001',
  '/myFeeRatesScreen',
];

test('switches to a right-to-left layout for Persian, and keeps all numbers left to right', async () => {
  const phone = await openPhone('/login');
  const { page, beginScenario } = phone;
  await signIn(phone);
  await waitForPath(page, '/main');
  beginScenario('open orders', { email: 'demo@tembix.test' });
  beginScenario('futures positions');
  await page.goto('/settings');
  await page.getByRole('button', { name: /^语言/ }).tap();
  await page.getByText('فارسی').tap();
  await page.getByRole('heading', { name: 'تنظیمات' }).waitFor();

  await page.goto('/');
  await firstPrice(page).waitFor();
  expect(await page.evaluate(() => document.dir)).toBe('rtl');
  const faults = new Map([['/', await findReversedNumbers(page)]]);
  for (const path of PAGES) {
    await page.goto(path);
    await waitForText(page, /\d/);
    await settle(page);
    faults.set(path, await findReversedNumbers(page));
  }
  await page.goto('/main/1/1');
  await tab(page, 'جدید').tap();
  await waitForText(page, /^عرضهٔ جدید/);
  faults.set('new coins', await findReversedNumbers(page));
  expect([...faults].filter(([, found]) => found.length > 0)).toEqual([]);
});
