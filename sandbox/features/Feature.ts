import type { Decimal } from '@/lib/decimal';
import type { Account } from '../accounts';
import type { Exchange } from '../Exchange';
import type { Route } from '../http/route';
import type { WalletKind } from '../ledger/Ledger';
import type { MarketKind } from '../markets/Instrument';
import type { Scenario } from '../scenarios/Scenario';
import type { Payload } from '../streams/payload';

/** A stream channel of the signed-in account; `exchange.streams.push` tells its followers more. */
export interface PrivateChannel {
  readonly market: MarketKind;
  readonly name: string;
  /** The account's present state, sent in answer to the subscription; null for nothing to say. */
  snapshot(exchange: Exchange, account: Account): Payload | null;
}

/** What a feature adds to the exchange. Everything but the list in `index.ts` stands in its folder. */
export interface SandboxFeature {
  /** What there is from the beginning, for example in the demo accounts. */
  begin?(exchange: Exchange): void;
  readonly routes?: readonly Route[];
  readonly scenarios?: readonly Scenario[];
  readonly privateChannels?: readonly PrivateChannel[];
  /**
   * What happens by itself: orders that fill, interest, funding, confirmations. While the clock is
   * moved on, it is called at every full hour in between.
   */
  everySecond?(exchange: Exchange): void;
  /** The part of a free balance that can't be taken out now, such as the margin of positions. */
  reserved?(exchange: Exchange, account: Account, wallet: WalletKind, coin: string): Decimal;
}
