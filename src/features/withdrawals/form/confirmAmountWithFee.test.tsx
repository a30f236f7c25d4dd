/*
 * Checks that the sheet's question is a proper sentence in each language, not just that the amount
 * appears. The locale is set before anything renders, and the overlay host is rendered before the
 * sheet opens.
 */
import { beforeEach, expect, test } from 'vitest';
import { render } from 'vitest-browser-react';
import { toDecimalOrZero } from '@/lib/decimal';
import { resetKvStore } from '@/platform/storage';
import { changeLocale, type LocaleTag, loadAllTexts } from '@/texts';
import { OverlayHost } from '@/ui-kit/overlays/OverlayHost';
import { confirmAmountWithFee } from './confirmAmountWithFee';

beforeEach(async () => {
  await resetKvStore();
  await loadAllTexts();
});

test.each<[LocaleTag, RegExp]>([
  ['es-ES', /^¿[^?]+ 12\.5 USDT\?$/],
  ['fa-IR', /^[^?]+12\.5 USDT[^?]+؟$/],
])('asks in %s with the punctuation and word order of that language', async (locale, question) => {
  await changeLocale(locale);
  const screen = await render(<OverlayHost />);
  const [arriving, fee] = [toDecimalOrZero('11.5'), toDecimalOrZero('1')];
  void confirmAmountWithFee({ amount: '12.5', arriving, fee, unit: 'USDT' });
  // The amount, 11.5 + 1 = 12.5, is shown twice: in the question and in a labelled row. Only the
  // first is inside the paragraph.
  const amount = screen.getByText('12.5 USDT').first();
  await expect.element(amount).toBeVisible();
  expect(amount.element().closest('p')?.textContent).toMatch(question);
});
