import { expect } from 'vitest';
import { currentAuthenticatorCode } from '../../sandbox/features/auth/authenticator';
import { accountFromOptions } from '../../sandbox/scenarios/accountFromOptions';
import type { Phone } from './openPhone';
import { button, dialog, visibleText } from './pageElements';

/** Verifies the user with emailed code and authenticator code, instead of a passkey. */
export async function verifyUser({ page, exchange }: Phone, email = 'demo@tembix.test') {
  await visibleText(page, '其他认证方式').tap();
  const sheet = dialog(page, '安全验证');
  const previousCodes = exchange.codes.validCodes();
  await button(page, '发送验证码').tap();
  const findCode = () => exchange.codes.validCodes().find((code) => !previousCodes.includes(code));
  await expect.poll(findCode).toBeTruthy();
  await sheet
    .getByRole('textbox')
    .first()
    .fill(findCode()?.code ?? '');
  await sheet
    .getByRole('textbox')
    .last()
    .fill(currentAuthenticatorCode(exchange, accountFromOptions(exchange, { email })));
  await sheet.getByRole('button', { name: '确认', exact: true }).tap();
}
