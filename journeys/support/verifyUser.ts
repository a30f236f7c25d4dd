import { expect } from 'vitest';
import { currentAuthenticatorCode } from '../../sandbox/features/auth/authenticator';
import { accountFromOptions } from '../../sandbox/scenarios/accountFromOptions';
import type { Phone } from './openPhone';
import { button, dialog, shown } from './shown';

/** Verifies the user with emailed code and authenticator code, instead of a passkey. */
export async function verifyUser({ page, exchange }: Phone, email = 'demo@tembix.test') {
  await shown(page, '其他认证方式').tap();
  const sheet = dialog(page, '安全验证');
  const known = exchange.codes.validCodes();
  await button(page, '发送验证码').tap();
  const sent = () => exchange.codes.validCodes().find((one) => !known.includes(one));
  await expect.poll(sent).toBeTruthy();
  await sheet
    .getByRole('textbox')
    .first()
    .fill(sent()?.code ?? '');
  await sheet
    .getByRole('textbox')
    .last()
    .fill(currentAuthenticatorCode(exchange, accountFromOptions(exchange, { email })));
  await sheet.getByRole('button', { name: '确认', exact: true }).tap();
}
