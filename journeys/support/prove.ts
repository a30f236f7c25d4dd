import { expect } from 'vitest';
import { shownCode } from '../../sandbox/features/auth/authenticator';
import { accountIn } from '../../sandbox/scenarios/accountIn';
import type { Phone } from './openPhone';
import { button, dialog, shown } from './shown';

/** Proves who the user is by all codes that the account has, not by a passkey. */
export async function prove({ page, exchange }: Phone, email = 'demo@tembix.test') {
  await shown(page, '其他认证方式').tap();
  const sheet = dialog(page, '安全验证');
  const known = exchange.codes.open();
  await button(page, '发送验证码').tap();
  const sent = () => exchange.codes.open().find((one) => !known.includes(one));
  await expect.poll(sent).toBeTruthy();
  await sheet
    .getByRole('textbox')
    .first()
    .fill(sent()?.code ?? '');
  await sheet
    .getByRole('textbox')
    .last()
    .fill(shownCode(exchange, accountIn(exchange, { email })));
  await sheet.getByRole('button', { name: '确认', exact: true }).tap();
}
