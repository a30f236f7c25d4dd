import { useQuery } from '@tanstack/react-query';
import { useText } from '@/texts';
import { occupationsQuery } from '../application/queries';
import { GENDERS, ID_TYPES } from '../holderChoices';
import { cardTypeInfoQuery } from '../typeInfo';
import type { CardDetails } from './CardDetails';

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
    ...cardTypeInfoQuery(cardConfigId ?? ''),
    enabled: cardConfigId !== null,
  });
  const { data: occupations } = useQuery(occupationsQuery);
  const countries = type?.countryInfoList;
  const cities = countries?.flatMap(({ cityList }) => cityList);
  const choiceIn = (choices: readonly Named[], code: string) => {
    const choice = choices.find((one) => one.code === code);
    // A missing text is logged by its key: what a holder has said must not become one.
    return choice ? t(choice.name) : code;
  };
  return {
    gender: choiceIn(GENDERS, holder.gender),
    idType: choiceIn(ID_TYPES, holder.idType),
    nationality: nameIn(countries, holder.nationality),
    place: [nameIn(countries, holder.country), nameIn(cities, holder.town)]
      .filter(Boolean)
      .join(' / '),
    occupation: nameIn(occupations, holder.occupation),
  };
}
