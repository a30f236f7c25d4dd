import { Accounts } from './accounts';
import { Clock, runAndLogErrors } from './Clock';
import { Conditions } from './Conditions';
import { features } from './features';
import { Ledger } from './ledger/Ledger';
import { priceInUsdt } from './ledger/prices';
import { sumOf, ZERO } from './ledger/sumOf';
import { Markets } from './markets/Markets';
import { PendingFlows } from './PendingFlows';
import { StreamHub } from './streams/StreamHub';
import { VerificationCodes } from './VerificationCodes';

/**
 * Time at which the prices start in tests. Bitcoin costs about $83,800 then, and all large coins
 * keep moving for a long time.
 */
const TEST_PRICES_START = Date.UTC(2026, 11, 8, 1, 30);

export interface ExchangeOptions {
  /** Seed for the prices. The same seed and time result in the same prices. */
  seed?: number;
  now?: () => number;
  /** For tests: starts with the same prices, whatever the date and time. */
  repeatsPrices?: boolean;
  /** Receives the messages that a real exchange would send by email or SMS. */
  print?: (line: string) => void;
  /** Sends sparse responses in all scenarios, not only in "sparse answers". */
  omitsEmptyValues?: boolean;
  /** Prevents web pages from reading responses, like an exchange that serves only native apps. */
  blocksWebPages?: boolean;
}

/** Complete state of the exchange, kept in memory. A reset creates a new instance. */
export class Exchange {
  readonly clock: Clock;
  readonly now: () => number;
  readonly print: (line: string) => void;
  private readonly omitsEmptyValues: boolean;
  readonly blocksWebPages: boolean;
  readonly accounts = new Accounts();
  readonly markets: Markets;
  readonly codes: VerificationCodes;
  /** Unfinished processes of several steps, such as sign-ins and registrations. */
  readonly flows: PendingFlows;
  readonly streams = new StreamHub(this);
  /** The only way to change a balance. */
  readonly ledger = new Ledger({
    now: () => this.now(),
    priceAt: (coin, time) => priceInUsdt(this.markets, coin, time),
    reserved: ({ account, wallet, coin }) =>
      sumOf(features, (feature) => feature.reserved?.(this, account, wallet, coin) ?? ZERO),
  });
  /** State that features keep for the whole exchange, by name. See `defineExchangeState`. */
  readonly features = new Map<string, unknown>();
  conditions: Conditions;
  scenario = 'default';

  constructor({
    seed = 1,
    now = Date.now,
    repeatsPrices = false,
    print = () => {},
    omitsEmptyValues = false,
    blocksWebPages = false,
  }: ExchangeOptions = {}) {
    this.omitsEmptyValues = omitsEmptyValues;
    this.blocksWebPages = blocksWebPages;
    this.conditions = new Conditions(omitsEmptyValues);
    this.clock = new Clock(now, () => {
      for (const feature of features) runAndLogErrors(() => feature.everySecond?.(this));
    });
    this.now = this.clock.now;
    this.print = print;
    this.markets = new Markets(seed, now(), repeatsPrices ? TEST_PRICES_START : undefined);
    this.codes = new VerificationCodes(this.now, print);
    this.flows = new PendingFlows(this.now);
    for (const feature of features) feature.begin?.(this);
  }

  /** Resets the behaviour that a scenario has changed. Accounts and their data stay. */
  endScenario() {
    this.conditions = new Conditions(this.omitsEmptyValues);
    this.markets.delistScenarioInstruments();
  }

  close() {
    this.clock.close();
    this.streams.close();
  }
}
