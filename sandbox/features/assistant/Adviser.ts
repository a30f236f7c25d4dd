import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import type { ServerText } from '../../http/inLanguage';

/** Names of the analyses in requests and responses. */
export type Analysis =
  | 'ACCOUNT_HEALTH_SCAN'
  | 'RECOMMENDED_TRADING_PLAN_GENERATION'
  | 'REBALANCING_ALGORITHM'
  | 'BAD_HABIT_ANALYSIS';

/** Result of an analysis. */
interface Advice {
  /** Introductory text that is sent along with the card, but not stored in the conversation. */
  readonly reply: ServerText;
  /**
   * Data of the card in which the app displays the result, sent as JSON. Its texts must be
   * translated with `translate`.
   */
  readonly card: object;
}

interface AdviceRequest {
  readonly exchange: Exchange;
  readonly account: Account;
  readonly translate: (text: ServerText) => string;
}

export type Adviser = (request: AdviceRequest) => Advice;
