import {
  decimalText,
  integer,
  list,
  optional,
  ReadError,
  type Reader,
  record,
  text,
  textForm,
} from '@/lib/read';

/** The precisions and order limits of a contract. */
export interface ContractLimits {
  readonly symbolPricePrecision: number;
  /** The steps by which the order book can be merged. */
  readonly depthList: readonly string[];
  readonly minOrderVolume: string;
  readonly minOrderMoney: string;
  readonly maxMarketVolume: string;
  readonly maxMarketMoney: string;
  readonly maxLimitVolume: string;
  readonly maxLimitMoney: string;
  readonly priceRange: string;
  readonly marginCoinPrecision: number;
  readonly openTime: string;
  readonly newTag: number;
  readonly pinnedTag: number;
}

/** A futures contract, under the exchange's own names. */
export interface ContractRecord {
  readonly id: number;
  /** Without a separator: BTCUSDT. */
  readonly symbol: string;
  readonly contractName: string;
  readonly contractOtherName: string;
  /** "E" for a perpetual contract. */
  readonly contractType: string;
  readonly contractSide: number;
  readonly base: string;
  readonly quote: string;
  /** Coins in one contract. */
  readonly multiplier: string;
  readonly multiplierCoin: string;
  readonly marginCoin: string;
  readonly originalCoin: string;
  readonly marginRate: string;
  readonly minLever: number;
  readonly maxLever: number;
  readonly capitalStartTime: number;
  readonly capitalFrequency: number;
  readonly nextCapitalSettTime: number;
  readonly sort: number;
  readonly coinResultVo: ContractLimits | null;
}

/** Not every engine reads a date and a time with a space between them. */
const dateTime: Reader<string> = (value) => {
  const time = typeof value === 'string' ? value.replace(' ', 'T') : '';
  if (Number.isNaN(Date.parse(time))) throw new ReadError('a date and time', value);
  return time;
};

const limit = optional(textForm, '');

const readLimits = record<ContractLimits>({
  symbolPricePrecision: integer,
  depthList: list(text),
  minOrderVolume: limit,
  minOrderMoney: limit,
  maxMarketVolume: limit,
  maxMarketMoney: limit,
  maxLimitVolume: limit,
  maxLimitMoney: limit,
  priceRange: decimalText,
  marginCoinPrecision: integer,
  openTime: dateTime,
  newTag: optional(integer, 0),
  pinnedTag: optional(integer, 0),
});

export const readContractRecord = record<ContractRecord>({
  id: integer,
  symbol: (value) => textForm(value).replaceAll('-', ''),
  contractName: text,
  contractOtherName: text,
  contractType: text,
  contractSide: integer,
  base: text,
  quote: text,
  multiplier: decimalText,
  multiplierCoin: text,
  marginCoin: text,
  originalCoin: text,
  marginRate: decimalText,
  minLever: integer,
  maxLever: integer,
  capitalStartTime: integer,
  capitalFrequency: integer,
  nextCapitalSettTime: integer,
  sort: integer,
  coinResultVo: optional(readLimits),
});
