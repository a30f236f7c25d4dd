import { integer, optional, record, text } from '@/lib/read';
import { storedChoice } from '@/platform/storage';

const readChoice = record({
  id: integer,
  /** Code and sign, as in "USD_$". */
  content: text,
  /** Address of the currency's icon. */
  avatar: optional(text, ''),
});

/** A fiat currency in which values can be shown. */
export type CurrencyChoice = ReturnType<typeof readChoice>;

const US_DOLLAR: CurrencyChoice = { id: 4, content: 'USD_$', avatar: '' };

/** The fiat currency in which the user sees values. */
export const displayCurrency = storedChoice('currency', readChoice, US_DOLLAR, { of: 'phone' });

export const currencyCode = ({ content }: CurrencyChoice): string => content.split('_', 1)[0] ?? '';

export const currencySign = ({ content }: CurrencyChoice): string =>
  content.slice(content.lastIndexOf('_') + 1);
