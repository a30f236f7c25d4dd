import type { Decimal } from '@/lib/decimal';
import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import type { ServerText } from '../../http/inLanguage';
import { exchangeState } from '../state';

/**
 * What the records of the spot account tell of a deposit, a withdrawal or a payment beyond its sum.
 * One that hasn't moved anything yet, or never will, is a record too.
 */
export interface FundDetails {
  /** As its moves in the ledger have it. */
  readonly reference: string;
  /** The id that the user sees, and cancels by. */
  readonly id: number;
  readonly recordType: 'DEPOSIT' | 'WITHDRAW' | 'INNER_IN' | 'INNER_OUT';
  readonly time: number;
  readonly coin: string;
  /** Without the fee; with a minus sign when it leaves the account. */
  readonly amount: Decimal;
  readonly fee: Decimal;
  readonly state: number;
  /** Where the state's own name doesn't say enough. */
  readonly stateName?: ServerText;
  /** `stateDesc`, `addressTo`, `txid`, `nickname` … under the exchange's own names. */
  readonly fields: Readonly<Record<string, unknown>>;
}

type Source = (exchange: Exchange, account: Account) => readonly FundDetails[];

const sources = exchangeState('fund details', () => [] as Source[]);

/** Called by a feature's `begin`. */
export const tellFundDetails = (exchange: Exchange, source: Source) =>
  void sources(exchange).push(source);

export const fundDetailsOf = (exchange: Exchange, account: Account) =>
  sources(exchange).flatMap((source) => source(exchange, account));
