import type { Page } from 'playwright-core';
import { expect, test, vi } from 'vitest';
import type { Exchange } from '../sandbox/Exchange';
import {
  authenticatorCode,
  currentAuthenticatorCode,
} from '../sandbox/features/auth/authenticator';
import { openPhone } from './support/openPhone';
import { boxOf, button, dialog, settle } from './support/pageElements';
import { signIn } from './support/signIn';

const EMAIL = 'new@tembix.test';
const PASSWORD = 'Tembix2026!';
const NEW_PASSWORD = 'Another2026';

const row = (page: Page, name: string | RegExp) => page.getByRole('button', { name }).last();

const waitForCode = ({ codes }: Exchange, to: string | RegExp) =>
  vi.waitFor(() => {
    const sentCode = codes.validCodes().findLast((code) => code.to.match(to));
    if (!sentCode) throw new Error(`No code for ${to}`);
    return sentCode.code;
  });

/** Draws a lock pattern through the given points (1 to 9) in one stroke. */
async function drawPattern(page: Page, points: readonly number[]) {
  const box = await boxOf(page.getByRole('application').last());
  const middle = (point: number) => ({
    x: box.x + box.width * (0.11 + 0.39 * ((point - 1) % 3)),
    y: box.y + box.height * (0.11 + 0.39 * Math.floor((point - 1) / 3)),
  });
  for (const [index, point] of points.entries()) {
    const { x, y } = middle(point);
    await page.mouse.move(x, y, { steps: 4 });
    if (index === 0) await page.mouse.down();
  }
  await page.mouse.up();
}

test('sets up all protections, locks the app, and deletes the account', async () => {
  const phone = await openPhone('/securityHome', { scenario: 'new user' });
  const { page, exchange } = phone;
  await signIn(phone, EMAIL);
  await page.getByText('安全等级').waitFor();

  // Add a phone number. This takes a code sent to the number and one sent to the known email
  // address.
  await row(page, /手机验证/).tap();
  await row(page, '绑定手机').tap();
  await button(page, '--').tap();
  await page.getByPlaceholder('搜索').last().fill('英国');
  await dialog(page, '选择电话区号').getByText('英国', { exact: true }).tap();
  await page.getByPlaceholder('请输入手机号码').fill('7700900123');
  const send = button(page, '发送验证码');
  await send.first().tap();
  await page
    .getByRole('textbox', { name: /手机验证码/ })
    .fill(await waitForCode(exchange, /7700900123/));
  await send.last().tap();
  await page.getByRole('textbox', { name: /邮箱验证码/ }).fill(await waitForCode(exchange, EMAIL));
  await button(page, '提交').tap();
  await button(page, '点击完成验证').tap();
  await page.getByText('7700900123').last().waitFor();

  // Add an authenticator. This takes the login password and the first code of the new key.
  await row(page, /Google验证器/).tap();
  await row(page, '绑定Google验证器').tap();
  await button(page, '下一步').last().tap();
  const key = await page.getByRole('button', { name: /复制密钥/ }).getAttribute('aria-label');
  const secret = key?.split(' ').at(-1) ?? '';
  await button(page, '下一步').last().tap();
  const setupDialog = dialog(page, '安全验证');
  await setupDialog.getByLabel('登录密码').fill(PASSWORD);
  await setupDialog.getByLabel('2FA验证码').fill(authenticatorCode(secret, exchange.now()));
  await setupDialog.getByRole('button', { name: '确认' }).tap();
  await page.getByRole('img', { name: '已开启' }).nth(2).waitFor();

  const currentCode = () => {
    const account = exchange.accounts.findByEmail(EMAIL);
    return account ? currentAuthenticatorCode(exchange, account) : '';
  };

  // Change the password with a code sent to the phone number and one from the authenticator. This
  // pauses withdrawals for a day.
  await row(page, '登录密码').tap();
  await page.getByPlaceholder('请输入原登录密码').fill(PASSWORD);
  await page.getByRole('textbox', { name: '新登录密码', exact: true }).fill(NEW_PASSWORD);
  await page.getByPlaceholder('请重复输入新登录密码').fill(NEW_PASSWORD);
  await button(page, '发送验证码').tap();
  await page
    .getByRole('textbox', { name: /手机验证码/ })
    .fill(await waitForCode(exchange, /7700900123/));
  await page.getByRole('textbox', { name: 'Google验证码' }).fill(currentCode());
  await button(page, '提交').tap();
  await page.getByText('修改成功').last().waitFor();
  expect(exchange.accounts.hasPassword('10000009', NEW_PASSWORD)).toBe(true);
  await page.goto('/dwWithdrawScreen');
  await page.getByText(/登录密码已变更/).waitFor();
  await page.goto('/securityHome');

  // Turn on the app lock. It must accept only the new password, and open only for the right
  // pattern.
  await row(page, 'APP锁定').tap();
  await page.getByLabel('手势密码').tap();
  await page.getByPlaceholder('请输入登录密码').fill(PASSWORD);
  await button(page, '确认').tap();
  await page.getByText('登录密码错误').waitFor();
  await page.getByPlaceholder('请输入登录密码').fill(NEW_PASSWORD);
  await button(page, '确认').tap();
  await page.getByText('设置手势锁定，保护账号安全').waitFor();
  // Wait, because the app ignores a touch that follows sooner: it could be the second half of a
  // double tap on the last button.
  await settle(page);
  await drawPattern(page, [1, 2, 3, 6]);
  await page.getByText('请再次绘制手势密码').waitFor();
  await drawPattern(page, [1, 2, 3, 6]);
  await page.getByText('手势密码已开启').waitFor();

  await page.goto('/main');
  await page.getByRole('application', { name: '手势密码' }).waitFor();
  expect(await page.getByText('总资产估值').isVisible()).toBe(false);
  const secondTab = await page.context().newPage();
  await secondTab.goto('/main');
  await secondTab.getByRole('application', { name: '手势密码' }).waitFor();
  await secondTab.close();
  await drawPattern(page, [6, 3, 2, 1]);
  await page.getByText(/手势密码错误/).waitFor();
  await page.goBack();
  await drawPattern(page, [1, 2, 3, 6]);
  await page.getByRole('application').waitFor({ state: 'detached' });

  // Going back from the sign-in page for another account must lock the app again.
  await page.goto('/switchAccount');
  await drawPattern(page, [1, 2, 3, 6]);
  await button(page, '添加账户').tap();
  await page.getByPlaceholder('请输入邮箱').waitFor();
  await page.goBack();
  await page.getByRole('application', { name: '手势密码' }).waitFor();

  // Delete the account. This takes an empty balance and a code from each factor.
  await page.goto('/deactivateAccount');
  await drawPattern(page, [1, 2, 3, 6]);
  await page.getByRole('checkbox').check();
  await button(page, '账号检测').tap();
  await dialog(page, '提示').getByRole('button', { name: '注销账号' }).tap();
  const deletionDialog = dialog(page, '安全验证');
  await deletionDialog.getByRole('button', { name: '发送验证码' }).first().tap();
  await deletionDialog.getByLabel(/手机验证码/).fill(await waitForCode(exchange, /7700900123/));
  await deletionDialog.getByRole('button', { name: '发送验证码' }).last().tap();
  await deletionDialog.getByLabel(/邮箱验证码/).fill(await waitForCode(exchange, EMAIL));
  await deletionDialog.getByLabel('2FA验证码').fill(currentCode());
  await deletionDialog.getByRole('button', { name: '确认' }).tap();
  await page.getByText('账号已注销').waitFor();
  expect(exchange.accounts.findByEmail(EMAIL)).toBeNull();
  await page.goto('/login');
  expect(await page.getByPlaceholder('请输入邮箱').inputValue()).toBe('');
}, 180_000);
