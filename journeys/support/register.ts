import type { Page } from 'playwright-core';
import { expect, vi } from 'vitest';
import type { Exchange } from '../../sandbox/Exchange';
import { button } from './pageElements';

export const NEW_USER_EMAIL = 'newcomer@tembix.test';

/** Registers a new user, from the sign-in page to the home page. */
export async function register(page: Page, { codes, accounts }: Exchange, inviteCode = '') {
  await button(page, '注册').tap();
  await page.getByRole('heading', { name: '注册 Tembix' }).waitFor();
  await page.getByPlaceholder('请输入邮箱').last().fill(NEW_USER_EMAIL);
  await page.getByPlaceholder('输入您的密码').fill('Secret2026');
  if (inviteCode) {
    await page.getByText('推荐码').last().tap();
    await page.getByRole('textbox', { name: /推荐码/ }).fill(inviteCode);
  }
  await page.getByRole('checkbox').check();
  await button(page, '注册').last().tap();
  await button(page, '点击完成验证').tap();
  const { code } = await vi.waitFor(() => {
    const sentCode = codes.validCodes().find(({ to }) => to === NEW_USER_EMAIL);
    if (!sentCode) throw new Error('No verification code was sent');
    return sentCode;
  });
  await page.getByRole('textbox', { name: /验证码/ }).fill(code);
  await button(page, '进入 TEMBIX').tap();
  await expect.poll(() => accounts.findByEmail(NEW_USER_EMAIL)).toBeTruthy();
}
