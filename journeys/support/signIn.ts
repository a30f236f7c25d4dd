import { vi } from 'vitest';
import type { Phone } from './openPhone';
import { button, dialog } from './shown';

const EMAIL = 'demo@tembix.test';

/** From the sign-in page to the page that it leads to, with the password and the code from the mail. */
export async function signIn({ page, exchange }: Pick<Phone, 'page' | 'exchange'>, email = EMAIL) {
  const known = exchange.codes.open();
  await page.getByPlaceholder('请输入邮箱').fill(email);
  await button(page, '下一步').tap();
  await page.getByPlaceholder('请输入密码').fill('Tembix2026!');
  await button(page, '登录').tap();
  await button(page, '点击完成验证').tap();
  const field = dialog(page, '安全验证').getByRole('textbox');
  await field.waitFor();
  const sent = await vi.waitFor(() => {
    const code = exchange.codes.open().find((one) => one.to === email && !known.includes(one));
    if (!code) throw new Error(`No code for ${email}`);
    return code;
  });
  await field.fill(sent.code);
  await page.waitForURL((url) => url.pathname !== '/login');
}
