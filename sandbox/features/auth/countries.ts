import { refusals } from '../../http/refusals';
import { type Call, Content, get } from '../../http/route';

const inUsersLanguage = ({ headers }: Call): Intl.DisplayNames =>
  new Intl.DisplayNames([String(headers.language ?? 'en')], { type: 'region', style: 'short' });

/** All countries and regions with a telephone network, named and sorted in the user's language. */
async function countries(call: Call) {
  const { default: phones } = await import('libphonenumber-js/metadata.min.json');
  const names = inUsersLanguage(call);
  return Object.entries(phones.country_calling_codes)
    .flatMap(([digits, codes]) => codes.map((countryCode) => ({ countryCode, code: `+${digits}` })))
    .filter(({ countryCode }) => /^[A-Z]{2}$/.test(countryCode))
    .map((country, id) => ({
      id,
      ...country,
      nick: names.of(country.countryCode) ?? country.countryCode,
      avatar: `http://${call.headers.host}/static/flag/${country.countryCode}.svg`,
    }))
    .sort((a, b) => a.nick.localeCompare(b.nick, names.resolvedOptions().locale));
}

async function flag({ params: { file = '' } }: Call): Promise<Content> {
  const flags: Readonly<Record<string, string>> = await import('country-flag-icons/string/3x2');
  const drawing = flags[file.replace('.svg', '')];
  if (!drawing) throw refusals.notFound();
  return new Content('image/svg+xml', drawing);
}

/** Where users and their phones can be from. */
export const countryRoutes = [
  get('/spot/api/api/v1/areaCode/getAreaCode', countries),
  get('/static/flag/:file', flag),
];
