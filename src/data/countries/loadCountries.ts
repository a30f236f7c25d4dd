import { currentAppLocale } from '@/texts';

export interface Country {
  /** Such as "CN". */
  readonly code: string;
  readonly name: string;
  /** Such as "+86". */
  readonly dialCode: string;
}

/** All countries and regions with a telephone network, named and sorted in the user's language. */
export async function loadCountries(): Promise<Country[]> {
  const { default: phones } = await import('libphonenumber-js/metadata.min.json');
  const locale = currentAppLocale();
  const names = new Intl.DisplayNames([locale.toString()], { type: 'region', style: 'short' });
  return Object.entries(phones.country_calling_codes)
    .flatMap(([digits, codes]) => codes.map((code) => ({ code, dialCode: `+${digits}` })))
    .filter(({ code }) => /^[A-Z]{2}$/.test(code))
    .map((country) => ({ ...country, name: names.of(country.code) ?? country.code }))
    .sort((a, b) => a.name.localeCompare(b.name, locale.toString()));
}
