import { useQuery } from '@tanstack/react-query';
import type { CardTypeDetail } from './CardTypeDetail';
import { cardTypeQuery } from './queries';

/** A card type as the exchange has it now: its terms and its holder change while a form is open. */
export function useCardType(first: CardTypeDetail): CardTypeDetail {
  const { data } = useQuery({ ...cardTypeQuery(first.id), initialData: first });
  return data;
}
