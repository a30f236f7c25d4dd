import { expect } from 'vitest';
import { shownCode } from '../../sandbox/features/auth/authenticator';
import type { Phone } from './openPhone';
import { button, dialog } from './shown';

/** Proves who the user is by all codes that the account has, not by a passkey. */
export async function prove({ page, exchange }: Phone, email = 'demo@tembix.test') {
  await page.getByText('其他认证方式', { exact: true }).locator('visible=true').first().tap();
  const sheet = dialog(page, '安全验证');
  const known = exchange.codes.open();
  await button(page, '发送验证码').tap();
  const sent = () => exchange.codes.open().find((one) => !known.includes(one));
  await expect.poll(sent).toBeTruthy();
  const account = exchange.accounts.findByEmail(email);
  await sheet
    .getByRole('textbox')
    .first()
    .fill(sent()?.code ?? '');
  await sheet
    .getByRole('textbox')
    .last()
    .fill(account ? shownCode(exchange, account) : '');
  await sheet.getByRole('button', { name: '确认', exact: true }).tap();
}
