import { Accounts } from './accounts';
import { Conditions } from './Conditions';
import { Markets } from './markets/Markets';
import { PendingFlows } from './PendingFlows';
import { SpotOrders } from './spotOrders/SpotOrders';
import { StreamHub } from './streams/StreamHub';
import { VerificationCodes } from './VerificationCodes';

export interface ExchangeOptions {
  /** Prices follow from it; the same seed and time give the same market. */
  seed?: number;
  now?: () => number;
  /** Gets what a real exchange would send by mail or phone. */
  print?: (line: string) => void;
}

/** Everything the exchange knows. It lives in memory; a reset makes a new one. */
export class Exchange {
  readonly now: () => number;
  readonly print: (line: string) => void;
  readonly accounts = new Accounts();
  readonly markets: Markets;
  readonly codes: VerificationCodes;
  readonly flows: PendingFlows;
  readonly streams = new StreamHub(this);
  readonly spotOrders = new SpotOrders(this);
  conditions = new Conditions();
  scenario = 'default';

  constructor({ seed = 1, now = Date.now, print = () => {} }: ExchangeOptions = {}) {
    this.now = now;
    this.print = print;
    this.markets = new Markets(seed, now());
    this.codes = new VerificationCodes(now, print);
    this.flows = new PendingFlows(now);
  }

  /** Ends what a scenario has changed; accounts and what belongs to them stay. */
  resumeNormal() {
    this.conditions = new Conditions();
    this.markets.delistExtras();
  }

  close() {
    this.spotOrders.close();
    this.streams.close();
  }
}
