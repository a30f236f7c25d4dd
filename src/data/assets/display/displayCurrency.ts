import { integer, optional, record, text } from '@/lib/read';
import { storedSetting } from '@/platform/storage';

const readCurrency = record({
  id: integer,
  /** Code and symbol, as in "USD_$". */
  content: text,
  /** URL of the currency's icon. */
  avatar: optional(text, ''),
});

/** Fiat currency in which values can be displayed. */
export type CurrencyChoice = ReturnType<typeof readCurrency>;

const US_DOLLAR: CurrencyChoice = { id: 4, content: 'USD_$', avatar: '' };

/** Selected fiat currency. */
export const displayCurrency = storedSetting('currency', readCurrency, US_DOLLAR, { of: 'phone' });

export const currencyCode = ({ content }: CurrencyChoice): string => content.split('_', 1)[0] ?? '';

export const currencySign = ({ content }: CurrencyChoice): string =>
  content.slice(content.lastIndexOf('_') + 1);
