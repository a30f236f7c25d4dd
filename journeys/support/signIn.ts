import type { Phone } from './openPhone';
import { button, dialog } from './pageElements';
import { type Texts, textsIn } from './textsIn';

const EMAIL = 'demo@tembix.test';
const SIGN_IN_PAGES = ['/login', '/authLoginPasswordScreen'];

/**
 * Signs a user in with password and emailed code, from the sign-in page to the page after it. A
 * phone in another language needs its texts: `signIn(phone, undefined, textsIn('de'))`.
 */
export async function signIn(
  { page, exchange }: Pick<Phone, 'page' | 'exchange'>,
  email = EMAIL,
  t: Texts = textsIn('zh'),
) {
  const previousCodes = exchange.codes.validCodes();
  await page.getByPlaceholder(t('authentication_enterEmail')).fill(email);
  await button(page, t('authentication_nextStep')).tap();
  await page.getByPlaceholder(t('authentication_inputPwd')).fill('Tembix2026!');
  await button(page, t('authentication_login')).tap();
  // The captcha comes from another service, which only has Chinese and English texts.
  await page.getByRole('button', { name: /^(点击完成验证|Tap to verify)$/ }).tap();
  const field = dialog(page, t('common_safetyVerification')).getByRole('textbox');
  await field.waitFor();
  const findCode = () =>
    exchange.codes.validCodes().find((code) => code.to === email && !previousCodes.includes(code));
  let sentCode = findCode();
  for (; !sentCode; sentCode = findCode()) await page.waitForTimeout(50);
  await field.fill(sentCode.code);
  await page.waitForURL(({ pathname }) => !SIGN_IN_PAGES.includes(pathname));
}
