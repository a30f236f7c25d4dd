import { queryOptions, useQuery } from '@tanstack/react-query';
import { CARD_API } from '@/data/cards';
import { lenientList, record, text } from '@/lib/read';
import { dataOrThrow, get } from '@/net/http';
import { useText } from '@/texts';
import { cardTypeInfoQuery } from '../typeInfo';
import type { CardDetails } from './CardDetails';

const readOccupation = record({ occupationCode: text, description: text });

const occupationsQuery = queryOptions({
  queryKey: ['cards', 'occupations'],
  queryFn: async ({ signal }) => {
    const read = lenientList(readOccupation);
    const answer = await get(`${CARD_API}/getOccupations`, { read, signal });
    return dataOrThrow(answer, []).map(({ occupationCode, description }) => ({
      code: occupationCode,
      name: description,
    }));
  },
});

const GENDERS: Readonly<Record<string, string>> = { M: 'assets_male', F: 'assets_female' };
const ID_TYPES: Readonly<Record<string, string>> = {
  PASSPORT: 'assets_passport',
  HK_HKID: 'assets_hkIdCard',
  DLN: 'assets_driverLicenseNumber',
  GOVERNMENT_ISSUED_ID_CARD: 'assets_governmentIssuedIdCard',
};

interface Named {
  readonly code: string;
  readonly name: string;
}

const nameIn = (list: readonly Named[] | undefined, code: string) =>
  list?.find((one) => one.code === code)?.name || code;

/** What the codes of a holder stand for; a code that nobody knows, or not yet, stands for itself. */
export function useNames({ cardConfigId, ...holder }: CardDetails) {
  const t = useText();
  const { data: type } = useQuery({
    ...cardTypeInfoQuery(cardConfigId ?? 0),
    enabled: cardConfigId !== null,
  });
  const { data: occupations } = useQuery(occupationsQuery);
  const countries = type?.countryInfoList;
  const keyed = (keys: Readonly<Record<string, string>>, code: string) => {
    const key = keys[code];
    return key ? t(key) : code;
  };
  const cities = countries?.flatMap(({ cityList }) => cityList);
  return {
    gender: keyed(GENDERS, holder.gender),
    idType: keyed(ID_TYPES, holder.idType),
    nationality: nameIn(countries, holder.nationality),
    place: [nameIn(countries, holder.country), nameIn(cities, holder.town)]
      .filter(Boolean)
      .join(' / '),
    occupation: nameIn(occupations, holder.occupation),
  };
}
