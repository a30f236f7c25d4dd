import type { Markets } from '../../markets/Markets';

/** Units of the currency for one dollar, its sign and its decimals. */
const CURRENCIES = [
  ['USD', '$', 1, 2],
  ['CNY', '¥', 7.24, 2],
  ['EUR', '€', 0.92, 2],
  ['JPY', '¥', 151.3, 0],
  ['KRW', '₩', 1392, 0],
  ['RUB', '₽', 92.4, 2],
  ['VND', '₫', 25_390, 0],
  ['IDR', 'Rp', 15_880, 0],
  ['TRY', '₺', 34.2, 2],
  ['BRL', 'R$', 5.68, 2],
] as const;

const COINS = ['BTC', 'ETH', 'BCH', 'ETC', 'LTC', 'USDC'] as const;

/** What one coin costs in each currency. */
export function fiatRates(markets: Markets, now: number) {
  const dollars = (coin: string) => markets.find('spot', `${coin}USDT`)?.path.priceAt(now) ?? 0;
  return Object.fromEntries(
    CURRENCIES.map(([currency, sign, perDollar, decimals]) => [
      currency,
      {
        lang_coin: currency,
        lang_logo: sign,
        coin_precision: String(decimals),
        coin_fiat_precision: String(decimals),
        USDT: String(perDollar),
        EC: '',
        ...Object.fromEntries(
          COINS.map((coin) => [coin, (dollars(coin) * perDollar).toFixed(4)] as const),
        ),
      },
    ]),
  );
}
