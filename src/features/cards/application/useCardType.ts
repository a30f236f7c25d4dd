import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import type { CardTypeDetail } from './CardTypeDetail';
import { cardTypeQuery } from './queries';

/** A card type as the exchange has it now: its terms and its holder change while a form is open. */
export function useCardType(first: CardTypeDetail): CardTypeDetail {
  // While another page lies over the form, the query is forgotten.
  const [latest, keep] = useState(first);
  const { data } = useQuery({ ...cardTypeQuery(first.id), initialData: latest });
  if (data !== latest) keep(data);
  return data;
}
