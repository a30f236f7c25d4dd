import { Accounts } from './accounts';
import { Clock, calmly } from './Clock';
import { Conditions } from './Conditions';
import { features } from './features';
import { Ledger } from './ledger/Ledger';
import { priceInDollars } from './ledger/prices';
import { sumOf, ZERO } from './ledger/sumOf';
import { Markets } from './markets/Markets';
import { PendingFlows } from './PendingFlows';
import { StreamHub } from './streams/StreamHub';
import { VerificationCodes } from './VerificationCodes';

/** Bitcoin costs some 83,800 dollars then, and all large coins move for a good while. */
const REPEATED = Date.UTC(2026, 11, 8, 1, 30);

export interface ExchangeOptions {
  /** Prices follow from it; the same seed and time give the same market. */
  seed?: number;
  now?: () => number;
  /** For tests: its prices always begin alike, whatever the date and hour. */
  repeatsPrices?: boolean;
  /** Gets what a real exchange would send by mail or phone. */
  print?: (line: string) => void;
  /** As the scenario "sparse answers", whatever other one begins. */
  saysLess?: boolean;
  /** Lets no page of another host read its answers, like an exchange that serves native apps alone. */
  refusesPages?: boolean;
}

/** Everything the exchange knows. It lives in memory; a reset makes a new one. */
export class Exchange {
  readonly clock: Clock;
  readonly now: () => number;
  readonly print: (line: string) => void;
  private readonly saysLess: boolean;
  readonly refusesPages: boolean;
  readonly accounts = new Accounts();
  readonly markets: Markets;
  readonly codes: VerificationCodes;
  readonly flows: PendingFlows;
  readonly streams = new StreamHub(this);
  /** The only way to change a balance. */
  readonly ledger = new Ledger({
    now: () => this.now(),
    priceAt: (coin, time) => priceInDollars(this.markets, coin, time),
    reserved: ({ account, wallet, coin }) =>
      sumOf(features, (feature) => feature.reserved?.(this, account, wallet, coin) ?? ZERO),
  });
  /** What features know of the exchange as a whole, by their names. */
  readonly features = new Map<string, unknown>();
  conditions: Conditions;
  scenario = 'default';

  constructor({
    seed = 1,
    now = Date.now,
    repeatsPrices = false,
    print = () => {},
    saysLess = false,
    refusesPages = false,
  }: ExchangeOptions = {}) {
    this.saysLess = saysLess;
    this.refusesPages = refusesPages;
    this.conditions = new Conditions(saysLess);
    this.clock = new Clock(now, () => {
      for (const feature of features) calmly(() => feature.everySecond?.(this));
    });
    this.now = this.clock.now;
    this.print = print;
    this.markets = new Markets(seed, now(), repeatsPrices ? REPEATED : undefined);
    this.codes = new VerificationCodes(this.now, print);
    this.flows = new PendingFlows(this.now);
    for (const feature of features) feature.begin?.(this);
  }

  /** Ends what a scenario has changed; accounts and what belongs to them stay. */
  resumeNormal() {
    this.conditions = new Conditions(this.saysLess);
    this.markets.delistExtras();
  }

  close() {
    this.clock.close();
    this.streams.close();
  }
}
