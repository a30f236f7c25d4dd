import { optional, record, text, textForm } from '@/lib/read';

/** A fiat currency and what one unit of each coin costs in it, under the exchange's own names. */
export interface FiatRate {
  readonly BTC: string;
  readonly coin_precision: string;
  /** The currency's sign. */
  readonly lang_logo: string;
  readonly coin_fiat_precision: string;
  readonly ETC: string;
  readonly BCH: string;
  /** The currency's code. */
  readonly lang_coin: string;
  readonly ETH: string;
  readonly USDT: string;
  readonly LTC: string;
  readonly EC: string;
  readonly USDC: string;
}

const price = optional(textForm, '');

export const readFiatRate = record<FiatRate>({
  BTC: price,
  coin_precision: price,
  lang_logo: text,
  coin_fiat_precision: price,
  ETC: price,
  BCH: price,
  lang_coin: text,
  ETH: price,
  USDT: price,
  LTC: price,
  EC: price,
  USDC: price,
});
