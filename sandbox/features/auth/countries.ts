import { refusals } from '../../http/refusals';
import { regionNames } from '../../http/regionNames';
import { type Call, get, RawResponse } from '../../http/route';

/**
 * Returns all countries and regions with a telephone network, named and sorted in the user's
 * language.
 */
async function countries(call: Call) {
  const { default: phones } = await import('libphonenumber-js/metadata.min.json');
  const language = String(call.headers.language ?? 'en');
  const nameOf = regionNames(language);
  return Object.entries(phones.country_calling_codes)
    .flatMap(([digits, codes]) => codes.map((countryCode) => ({ countryCode, code: `+${digits}` })))
    .filter(({ countryCode }) => /^[A-Z]{2}$/.test(countryCode))
    .map((country, id) => ({
      id,
      ...country,
      nick: nameOf(country.countryCode),
      avatar: `http://${call.headers.host}/static/flag/${country.countryCode}.svg`,
    }))
    .sort((a, b) => a.nick.localeCompare(b.nick, language));
}

async function flag({ params: { file = '' } }: Call): Promise<RawResponse> {
  const flags: Readonly<Record<string, string>> = await import('country-flag-icons/string/3x2');
  const drawing = flags[file.replace('.svg', '')];
  if (!drawing) throw refusals.notFound();
  return new RawResponse('image/svg+xml', drawing);
}

export const countryRoutes = [
  get('/spot/api/api/v1/areaCode/getAreaCode', countries),
  get('/static/flag/:file', flag),
];
