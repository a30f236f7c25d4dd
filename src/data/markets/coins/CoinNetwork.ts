/*
 * Describes a coin on one of its networks and reads it from the exchange's data. The reader goes
 * through the fields one by one and puts null where a value is missing, so code that uses a
 * network has to handle null in every field.
 */
import { dictionary, integer, optional, orElse, record, text, textForm } from '@/lib/read';

/** A coin on one of its networks, under the exchange's own names; what it leaves out is null. */
export interface CoinNetwork {
  readonly name: string | null;
  readonly showName: string | null;
  readonly coinTag: string | null;
  readonly icon: string | null;
  readonly sort: number | null;
  readonly tokenBase: string | null;
  readonly mainChainName: string | null;
  readonly mainChainSymbol: string | null;
  readonly mainChainType: number | null;
  readonly chainName: string | null;
  readonly network: string | null;
  readonly contractAddress: string | null;
  /** Whether deposits need a memo. */
  readonly tagType: number | null;
  /**
   * Number of decimals of an amount.
   */
  readonly showPrecision: number | null;
  /** Decimals by fiat currency, such as "usd". */
  readonly fiatPrecision: Readonly<Record<string, string | null>> | null;
  readonly otcOpen: number | null;
  readonly isOvercharge: number | null;
  /**
   * A number and not a boolean, so that null, for not stated, can be told from 0.
   */
  readonly depositOpen: number | null;
  /**
   * Amounts stay text, as a conversion to a number could round long decimals. Null means that no
   * minimum was given, which is not the same as "0".
   */
  readonly depositMin: string | null;
  /** Confirmations until a deposit counts. */
  readonly depositConfirm: number | null;
  readonly withdrawOpen: number | null;
  readonly withdrawMin: string | null;
  readonly withdrawMax: string | null;
  readonly withdrawMaxDay: string | null;
  readonly withdrawMaxDayNoAuth: string | null;
  /** Addresses of the network match it. */
  readonly regular: string | null;
}

/**
 * Two fields differ from the rest. `fiatPrecision` can be null as a whole, and so can the entry of
 * a single currency in it. `depositConfirm` also becomes null when its value is invalid, so a bad
 * count of confirmations doesn't cost the whole network.
 */
export const readCoinNetwork = record<CoinNetwork>({
  name: optional(text),
  showName: optional(text),
  coinTag: optional(text),
  icon: optional(text),
  sort: optional(integer),
  tokenBase: optional(text),
  mainChainName: optional(text),
  mainChainSymbol: optional(text),
  mainChainType: optional(integer),
  chainName: optional(textForm),
  network: optional(textForm),
  contractAddress: optional(textForm),
  tagType: optional(integer),
  showPrecision: optional(integer),
  fiatPrecision: optional(dictionary(optional(textForm))),
  otcOpen: optional(integer),
  isOvercharge: optional(integer),
  depositOpen: optional(integer),
  depositMin: optional(textForm),
  depositConfirm: orElse(integer, null),
  withdrawOpen: optional(integer),
  withdrawMin: optional(textForm),
  withdrawMax: optional(textForm),
  withdrawMaxDay: optional(textForm),
  withdrawMaxDayNoAuth: optional(textForm),
  regular: optional(textForm),
});
