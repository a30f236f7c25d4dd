import { beforeEach, describe, expect, test, vi } from 'vitest';

const yuan = { id: 1, content: 'CNY_¥', avatar: '' };
const yuanRate = { lang_coin: 'CNY', lang_logo: '¥', USDT: 7.24, USDC: '7.2' };

/** The app as it starts on a device that has `stored` from earlier runs. */
async function startWith(stored?: string) {
  vi.resetModules();
  const { resetKvStore } = await import('@/platform/storage');
  await resetKvStore(stored === undefined ? {} : { currency: stored });
  return import('.');
}

describe('the chosen currency', () => {
  test('is kept for later runs', async () => {
    const { chooseDisplayCurrency } = await startWith();
    chooseDisplayCurrency(yuan);
    const { readStored } = await import('@/platform/storage');
    const { displayCurrency } = await startWith(readStored('currency') ?? '');
    expect(displayCurrency().getState().choice).toEqual(yuan);
  });

  test.each([undefined, '', '{"id":"x"}'])('is the dollar when %j is stored', async (stored) => {
    vi.spyOn(console, 'warn').mockImplementation(() => {});
    const { formatAmountInDisplayCurrency } = await startWith(stored);
    expect(formatAmountInDisplayCurrency('1234.567')).toBe('$1,234.56');
  });

  test('names its code before the first and its sign after the last underline', async () => {
    const { currencyCode, currencySign } = await startWith();
    const read = (content: string) => {
      const choice = { ...yuan, content };
      return [currencyCode(choice), currencySign(choice)];
    };
    expect(read('CNY_¥')).toEqual(['CNY', '¥']);
    expect(read('CNY')).toEqual(['CNY', 'CNY']);
  });
});

describe('an amount in the chosen currency', () => {
  let app: Awaited<ReturnType<typeof startWith>>;
  beforeEach(async () => {
    app = await startWith();
    app.chooseDisplayCurrency(yuan);
    app.setFiatRates([app.readFiatRate(yuanRate)]);
  });

  test('is converted without losing a digit, then cut', () => {
    const show = app.formatAmountInDisplayCurrency;
    expect(show('1000.009')).toBe('¥7,240.06');
    expect(show('0.1', { places: 8 })).toBe('¥0.72400000');
    expect(show('1000', { coin: 'USDC' })).toBe('¥7,200.00');
    expect(show('--')).toBe('¥0.00');
  });

  test('counts one to one without a rate record, and as nothing with an empty price', () => {
    app.setFiatRates([app.readFiatRate({ ...yuanRate, USDT: '' })]);
    expect(app.formatAmountInDisplayCurrency('5')).toBe('¥0.00');
    app.setFiatRates([]);
    expect(app.formatAmountInDisplayCurrency('5')).toBe('¥5.00');
  });
});
