import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import type { CardTypeDetail } from './CardTypeDetail';
import { cardTypeQuery } from './queries';

/**
 * Returns the current data of a card type. Its terms and its holder can change while a form is
 * open.
 */
export function useCardType(initial: CardTypeDetail): CardTypeDetail {
  // Keep the latest data here, because the query isn't cached while another page covers the form.
  const [latest, setLatest] = useState(initial);
  const { data } = useQuery({ ...cardTypeQuery(initial.id), initialData: latest });
  if (data !== latest) setLatest(data);
  return data;
}
