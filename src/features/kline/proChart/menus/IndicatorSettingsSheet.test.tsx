/*
 * Checks in a browser that a number typed with a decimal comma reaches the chart as a real number.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { setNumberSymbols } from '@/lib/numbers';
import { offeredIndicators } from '@/ui-kit/chart';
import { OverlayHost } from '@/ui-kit/overlays/OverlayHost';
import '@/ui-kit/styles.css';
import { ProChartController } from '../page/ProChartController';
import { openIndicatorSettings } from './IndicatorSettingsSheet';

// The separator is set for the whole module, so it would otherwise carry over to later tests.
afterEach(() => setNumberSymbols({}));

test('accepts a decimal comma in the steps of the SAR indicator', async () => {
  setNumberSymbols({ decimalSeparator: ',' });
  const sar = offeredIndicators('main').find(({ id }) => /sar/i.test(id));
  if (!sar) throw new Error('The SAR indicator is missing');
  const chart = new ProChartController();
  const call = vi.spyOn(chart, 'call');
  await render(<OverlayHost />);
  // Not awaited, because the sheet stays open until the form is saved below.
  void openIndicatorSettings(chart, sar);
  const step = page.getByRole('textbox').first();
  // Removes the preset value, so that the typed text isn't appended to it.
  await userEvent.fill(step, '');
  await userEvent.type(step, '0,05');
  await page.getByRole('button', { name: '保存' }).click();
  const [name, { studies }] = call.mock.lastCall as ['changeLayout', { studies: object }];
  expect(name).toBe('changeLayout');
  // Expects the number 0.05, not the text. The other parameters keep their values and aren't
  // checked.
  expect(studies).toMatchObject({ [sar.id]: { values: expect.arrayContaining([0.05]) } });
});
