import type { Listed } from '../Listed';

/** Which candles are meant. */
export interface CandleSource extends Listed {
  /** As the exchange names it: "15min". */
  readonly interval: string;
  /** Contracts also have candles of their mark price. */
  readonly price: 'latest' | 'mark';
}
