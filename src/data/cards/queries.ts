import { queryOptions, useQuery, useQueryClient } from '@tanstack/react-query';
import { lenientList, type Reader, record } from '@/lib/read';
import { dataOrThrow, post } from '@/net/http';
import { useIsSignedIn } from '@/session';
import { useIntervalTask } from '@/ui-kit/hooks/useIntervalTask';
import { readCardType } from './CardType';
import { readUserCard, type UserCard } from './UserCard';

export const CARD_API = '/funding/api/rededi/v2';

const FIRST_PAGE = { pageNum: 1, pageSize: 20 };

const recordsOf = <Item>(read: Reader<Item>): Reader<readonly Item[]> => {
  const readPage = record({ records: lenientList(read) });
  return (value) => readPage(value).records;
};

/** Returns the user's cards, the latest first. */
export const fetchUserCards = async (signal?: AbortSignal): Promise<readonly UserCard[]> =>
  dataOrThrow(
    await post(`${CARD_API}/user/cardList`, {
      body: FIRST_PAGE,
      read: recordsOf(readUserCard),
      ...(signal && { signal }),
    }),
    [],
  );

const FRESH_MS = 5000;

export const userCardsQuery = queryOptions({
  queryKey: ['cards', 'own'],
  staleTime: FRESH_MS,
  queryFn: ({ signal }) => fetchUserCards(signal),
});

/** Types of card that are on sale. */
export const cardTypesQuery = queryOptions({
  queryKey: ['cards', 'types'],
  staleTime: 0,
  queryFn: async ({ signal }) =>
    dataOrThrow(
      await post(`${CARD_API}/localConfigCardList`, {
        body: FIRST_PAGE,
        read: recordsOf(readCardType),
        signal,
      }),
      [],
    ),
});

/** Same interval as for the records below a card, so that both show the same state. */
const RELOAD_SECONDS = 3;
const RELOAD_SECONDS_WITHOUT_CARDS = 15;

/** Returns the user's cards, and keeps them up to date while the calling component is visible. */
export function useUserCards() {
  const client = useQueryClient();
  const cards = useQuery({ ...userCardsQuery, enabled: useIsSignedIn() });
  const hasCards = cards.data && cards.data.length > 0;
  useIntervalTask(hasCards ? RELOAD_SECONDS : RELOAD_SECONDS_WITHOUT_CARDS, () => {
    if (cards.data) void client.refetchQueries(userCardsQuery, { cancelRefetch: false });
  });
  return cards;
}
