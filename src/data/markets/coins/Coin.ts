import { integer, record, text } from '@/lib/read';

/** What a coin looks like, under the exchange's own names. */
export interface Coin {
  readonly name: string;
  readonly showName: string;
  readonly coinTag: string;
  readonly icon: string;
  readonly sort: number;
  readonly tokenBase: string;
  readonly showPrecision: number;
  readonly otcOpen: number;
  readonly tagType: number;
}

export const readCoin = record<Coin>({
  name: text,
  showName: text,
  coinTag: text,
  icon: text,
  sort: integer,
  tokenBase: text,
  showPrecision: integer,
  otcOpen: integer,
  tagType: integer,
});
