import { Accounts } from './accounts';
import { Conditions } from './Conditions';
import { Markets } from './markets/Markets';
import { StreamHub } from './streams/StreamHub';

export interface ExchangeOptions {
  /** Prices follow from it; the same seed and time give the same market. */
  seed?: number;
  now?: () => number;
}

/** Everything the exchange knows. It lives in memory; a reset makes a new one. */
export class Exchange {
  readonly now: () => number;
  readonly accounts = new Accounts();
  readonly conditions = new Conditions();
  readonly markets: Markets;
  readonly streams = new StreamHub(this);

  constructor({ seed = 1, now = Date.now }: ExchangeOptions = {}) {
    this.now = now;
    this.markets = new Markets(seed);
  }

  close() {
    this.streams.close();
  }
}
