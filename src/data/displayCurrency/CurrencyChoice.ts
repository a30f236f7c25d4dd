import { integer, optional, record, text } from '@/lib/read';

/** The fiat currency in which the user sees values. */
export interface CurrencyChoice {
  readonly id: number;
  /** Code and sign, as in "USD_$". */
  readonly content: string;
  /** Address of the currency's icon. */
  readonly avatar: string;
}

export const US_DOLLAR: CurrencyChoice = { id: 4, content: 'USD_$', avatar: '' };

export const readCurrencyChoice = record<CurrencyChoice>({
  id: integer,
  content: text,
  avatar: optional(text, ''),
});

export const currencyCode = ({ content }: CurrencyChoice): string => content.split('_', 1)[0] ?? '';

export const currencySign = ({ content }: CurrencyChoice): string =>
  content.slice(content.lastIndexOf('_') + 1);
