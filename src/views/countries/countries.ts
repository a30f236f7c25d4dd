import { record, text } from '@/lib/read';
import { post } from '@/net/http';
import { currentAppLocale } from '@/texts';

export interface Country {
  /** Such as "CN". */
  readonly code: string;
  readonly name: string;
  /** Such as "+86". */
  readonly dialCode: string;
  /** The address of a small picture. */
  readonly flag: string;
}

const pictureOf = (svg: string | undefined) =>
  svg ? `data:image/svg+xml,${encodeURIComponent(svg)}` : '';

/** All countries and regions with a telephone network, named and sorted in the user's language. */
export async function loadCountries(): Promise<Country[]> {
  const [{ default: phones }, flags] = await Promise.all([
    import('libphonenumber-js/metadata.min.json'),
    import('country-flag-icons/string/3x2') as Promise<Readonly<Record<string, string>>>,
  ]);
  const locale = currentAppLocale();
  const names = new Intl.DisplayNames([locale.toString()], { type: 'region', style: 'short' });
  return Object.entries(phones.country_calling_codes)
    .flatMap(([digits, codes]) => codes.map((code) => ({ code, dialCode: `+${digits}` })))
    .filter(({ code }) => /^[A-Z]{2}$/.test(code))
    .map((country) => ({
      ...country,
      name: names.of(country.code) ?? country.code,
      flag: pictureOf(flags[country.code]),
    }))
    .sort((a, b) => a.name.localeCompare(b.name, locale.toString()));
}

const read = record({ default_country_code: text });

/** The dial code of where the user is, as the exchange sees it; empty when it can't tell. */
export async function fetchDialCode(): Promise<string> {
  const code = (await post('/spot/api/limit_ip_login', { read })).data?.default_country_code;
  if (!code) return '';
  return code.startsWith('+') ? code : `+${code}`;
}
