import { useQuery } from '@tanstack/react-query';
import { useText } from '@/texts';
import { occupationsQuery } from '../application/queries';
import { cardTypeInfoQuery } from '../cardTypeInfo';
import { GENDERS, ID_TYPES } from '../holderChoices';
import type { CardDetails } from './CardDetails';

interface NamedCode {
  readonly code: string;
  readonly name: string;
}

const nameIn = (list: readonly NamedCode[] | undefined, code: string) =>
  list?.find((item) => item.code === code)?.name || code;

/**
 * Returns the names for the codes in a holder's data. Codes stay as they are if their name is
 * unknown or not loaded yet.
 */
export function useHolderCodeNames({ cardConfigId, ...holder }: CardDetails) {
  const t = useText();
  const { data: type } = useQuery({
    ...cardTypeInfoQuery(cardConfigId ?? ''),
    enabled: cardConfigId !== null,
  });
  const { data: occupations } = useQuery(occupationsQuery);
  const countries = type?.countryInfoList;
  const cities = countries?.flatMap(({ cityList }) => cityList);
  const translatedNameIn = (choices: readonly NamedCode[], code: string) => {
    const choice = choices.find((item) => item.code === code);
    // Don't pass unknown codes to `t`: it logs missing keys, and personal data must not be logged.
    return choice ? t(choice.name) : code;
  };
  return {
    gender: translatedNameIn(GENDERS, holder.gender),
    idType: translatedNameIn(ID_TYPES, holder.idType),
    nationality: nameIn(countries, holder.nationality),
    place: [nameIn(countries, holder.country), nameIn(cities, holder.town)]
      .filter(Boolean)
      .join(' / '),
    occupation: nameIn(occupations, holder.occupation),
  };
}
