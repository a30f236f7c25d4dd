import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import type { ServerText } from '../../http/inLanguage';

/** The analyses, as the wire names them. */
export type Analysis =
  | 'ACCOUNT_HEALTH_SCAN'
  | 'RECOMMENDED_TRADING_PLAN_GENERATION'
  | 'REBALANCING_ALGORITHM'
  | 'BAD_HABIT_ANALYSIS';

/** What an analysis comes to. */
interface Advice {
  /** Said beside the card; only the card is stored. */
  readonly reply: ServerText;
  /** The JSON that the app gets; `write` puts the exchange's texts in the user's language. */
  readonly card: object;
}

interface AdviceRequest {
  readonly exchange: Exchange;
  readonly account: Account;
  readonly write: (text: ServerText) => string;
}

export type Adviser = (request: AdviceRequest) => Advice;
