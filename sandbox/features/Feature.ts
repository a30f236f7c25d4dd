import type { Decimal } from '@/lib/decimal';
import type { Account } from '../accounts';
import type { Exchange } from '../Exchange';
import type { Route } from '../http/route';
import type { WalletKind } from '../ledger/Ledger';
import type { MarketKind } from '../markets/Instrument';
import type { Scenario } from '../scenarios/Scenario';
import type { Payload } from '../streams/payload';

/** Stream channel of the signed-in user. `exchange.streams.push` sends further updates. */
export interface PrivateChannel {
  readonly market: MarketKind;
  readonly name: string;
  /**
   * Returns the account's current state, to send after the subscription, or null to send nothing.
   */
  snapshot(exchange: Exchange, account: Account): Payload | null;
}

/**
 * Everything that a feature adds to the exchange. Its code is in a folder of its own; `index.ts`
 * lists it.
 */
export interface SandboxFeature {
  /** Sets up the initial state, for example of the demo accounts. */
  begin?(exchange: Exchange): void;
  readonly routes?: readonly Route[];
  readonly scenarios?: readonly Scenario[];
  readonly privateChannels?: readonly PrivateChannel[];
  /**
   * Runs periodic work: fills orders, pays interest and funding, confirms deposits. When the clock
   * is moved forward, this runs only once for each full hour in between.
   */
  everySecond?(exchange: Exchange): void;
  /**
   * Returns the part of a free balance that can't be withdrawn now, such as the margin of
   * positions.
   */
  reserved?(exchange: Exchange, account: Account, wallet: WalletKind, coin: string): Decimal;
}
