import { beforeEach, expect, test } from 'vitest';
import { renderHook } from 'vitest-browser-react';
import { resetKvStore } from '@/platform/storage';
import { chooseDisplayCurrency, readFiatRate, setFiatRates, useAmountInDisplayCurrency } from '.';

const euro = (USDT: string) => readFiatRate({ lang_coin: 'EUR', lang_logo: '€', USDT });

beforeEach(() => resetKvStore());

test('a view follows currency and rate', async () => {
  const { result } = await renderHook(() => useAmountInDisplayCurrency('10'));
  expect(result.current).toBe('$10.00');

  setFiatRates([euro('0.92')]);
  chooseDisplayCurrency({ id: 2, content: 'EUR_€', avatar: '' });
  await expect.poll(() => result.current).toBe('€9.20');

  setFiatRates([euro('0.93')]);
  await expect.poll(() => result.current).toBe('€9.30');
});
