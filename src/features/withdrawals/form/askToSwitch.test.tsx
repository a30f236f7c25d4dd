/*
 * Opens the question in Spanish and in Persian and checks the whole sentence around the amount.
 * Each case starts with reset storage and loaded texts, and the locale is chosen before the host
 * renders and the question opens.
 */
import { beforeEach, expect, test } from 'vitest';
import { render } from 'vitest-browser-react';
import { toDecimalOrZero } from '@/lib/decimal';
import { resetKvStore } from '@/platform/storage';
import { chooseLocale, type LocaleTag, loadAllTexts } from '@/texts';
import { OverlayHost } from '@/ui-kit/overlays/OverlayHost';
import { askToSwitch } from './askToSwitch';

beforeEach(async () => {
  await resetKvStore();
  await loadAllTexts();
});

test.each<[LocaleTag, RegExp]>([
  ['es-ES', /^¿[^?]+ 12\.5 USDT\?$/],
  ['fa-IR', /^[^?]+12\.5 USDT[^?]+؟$/],
])('%s asks with its own signs, and puts the amount where it belongs', async (locale, question) => {
  await chooseLocale(locale);
  const screen = await render(<OverlayHost />);
  const [arriving, fee] = [toDecimalOrZero('11.5'), toDecimalOrZero('1')];
  void askToSwitch({ amount: '12.5', arriving, fee, unit: 'USDT' });
  const amount = screen.getByText('12.5 USDT').first();
  await expect.element(amount).toBeVisible();
  // The paragraph's text joins the bold amount with the words around it, so the pattern can check
  // their order.
  expect(amount.element().closest('p')?.textContent).toMatch(question);
});
