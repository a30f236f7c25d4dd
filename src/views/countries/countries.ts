import { queryOptions } from '@tanstack/react-query';
import { record, sentList, text, textForm, textOrEmpty } from '@/lib/read';
import { dataOrThrow, get, post } from '@/net/http';

const readCountry = record({
  countryCode: text,
  nick: textOrEmpty,
  code: textForm,
  avatar: textOrEmpty,
});

export interface Country {
  /** Such as "CN". */
  readonly code: string;
  readonly name: string;
  /** Such as "+86". */
  readonly dialCode: string;
  /** The address of a small picture. */
  readonly flag: string;
}

/** Where the exchange takes users from, named in their language. */
export async function loadCountries(): Promise<readonly Country[]> {
  const countries = dataOrThrow(
    await get('/spot/api/api/v1/areaCode/getAreaCode', { read: sentList(readCountry) }),
  );
  return countries.map(({ countryCode, nick, code, avatar }) => ({
    code: countryCode,
    name: nick || countryCode,
    dialCode: code,
    flag: avatar,
  }));
}

const read = record({ default_country_code: textOrEmpty });

/** The dial code of where the user is, as the exchange sees it; empty when it can't tell. */
export async function fetchDialCode(): Promise<string> {
  const code = (await post('/spot/api/limit_ip_login', { read })).data?.default_country_code;
  if (!code) return '';
  return code.startsWith('+') ? code : `+${code}`;
}

/** The same for a form, which begins with it. */
export const usualDialCode = queryOptions({
  queryKey: ['usualDialCode'],
  queryFn: fetchDialCode,
  // Empty, it only says that the exchange couldn't tell.
  staleTime: ({ state }) => (state.data ? Number.POSITIVE_INFINITY : 0),
});
