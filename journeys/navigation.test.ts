import { test } from 'vitest';
import { openPhone } from './support/openPhone';
import { button, isAt } from './support/shown';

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
