import type { Decimal } from '@/lib/decimal';
import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import type { ServerText } from '../../http/inLanguage';
import { defineExchangeState } from '../state';

/**
 * Details of a deposit, a withdrawal or a payment between users, for the records of the spot
 * account. They also exist if no funds have been moved yet, or never will be.
 */
export interface FundDetails {
  /** `reference` of the ledger records that belong to the payment. */
  readonly reference: string;
  /** ID that is shown to the user, and with which a withdrawal or payment is cancelled. */
  readonly id: number;
  readonly recordType: 'DEPOSIT' | 'WITHDRAW' | 'INNER_IN' | 'INNER_OUT';
  readonly time: number;
  readonly coin: string;
  /** Amount without the fee. Negative if it leaves the account. */
  readonly amount: Decimal;
  readonly fee: Decimal;
  readonly state: number;
  /** Name to show if the usual name of the state isn't specific enough. */
  readonly stateName?: ServerText;
  /**
   * Further fields under the exchange's own names, such as `stateDesc`, `addressTo`, `txid` and
   * `nickname`.
   */
  readonly fields: Readonly<Record<string, unknown>>;
}

type Source = (exchange: Exchange, account: Account) => readonly FundDetails[];

const sources = defineExchangeState('fund details', () => [] as Source[]);

/** Registers a source of details. Called by a feature's `begin`. */
export const addFundDetailsSource = (exchange: Exchange, source: Source) =>
  void sources(exchange).push(source);

export const fundDetailsOf = (exchange: Exchange, account: Account) =>
  sources(exchange).flatMap((source) => source(exchange, account));
