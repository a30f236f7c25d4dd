import { queryOptions } from '@tanstack/react-query';
import { record, requiredList, scalarText, text, textOrEmpty } from '@/lib/read';
import { dataOrThrow, get, post } from '@/net/http';

const readCountry = record({
  countryCode: text,
  nick: textOrEmpty,
  code: scalarText,
  avatar: textOrEmpty,
});

export interface Country {
  /** Such as "CN". */
  readonly code: string;
  readonly name: string;
  /** Such as "+86". */
  readonly dialCode: string;
  /** URL of a small picture. */
  readonly flag: string;
}

/** Returns the countries from which the exchange accepts users, named in the user's language. */
export async function loadCountries(): Promise<readonly Country[]> {
  const countries = dataOrThrow(
    await get('/spot/api/api/v1/areaCode/getAreaCode', { read: requiredList(readCountry) }),
  );
  return countries.map(({ countryCode, nick, code, avatar }) => ({
    code: countryCode,
    name: nick || countryCode,
    dialCode: code,
    flag: avatar,
  }));
}

const read = record({ default_country_code: textOrEmpty });

/**
 * Returns the dial code of the country from which the user is connected, or "" if the exchange
 * can't determine it.
 */
export async function fetchDialCode(): Promise<string> {
  const code = (await post('/spot/api/limit_ip_login', { read })).data?.default_country_code;
  if (!code) return '';
  return code.startsWith('+') ? code : `+${code}`;
}

/** Default dial code for forms, from `fetchDialCode`. */
export const defaultDialCodeQuery = queryOptions({
  queryKey: ['defaultDialCode'],
  queryFn: fetchDialCode,
  // "" means that the exchange couldn't determine it, so the next form fetches it again.
  staleTime: ({ state }) => (state.data ? Number.POSITIVE_INFINITY : 0),
});
