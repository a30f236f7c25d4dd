import { queryOptions } from '@tanstack/react-query';
import { CARD_API, cardTypesQuery, isPersonalCardType } from '@/data/cards';
import { HOLDER_STATUS, isInReview } from '@/lib/cards';
import {
  flagOrFalse,
  lenientList,
  oneOf,
  orElse,
  record,
  scalarText,
  text,
  textOrEmpty,
} from '@/lib/read';
import { dataOrThrow, get, post } from '@/net/http';
import { type CardTypeDetail, readCardTypeDetail } from './CardTypeDetail';

/** `id` is the number of the card type in the card shop, not its `cardTypeId`. */
export async function fetchCardType(id: string, signal?: AbortSignal): Promise<CardTypeDetail> {
  const read = readCardTypeDetail;
  const response = await get(`${CARD_API}/cardDetail`, { query: { id }, read, signal });
  return { id, ...dataOrThrow(response) };
}

const [CARD_TYPE_POLL_MS, HOLDER_REVIEW_POLL_MS] = [5000, 2000];

/** Polls while the holder is under review. */
export const cardTypeQuery = (id: string) =>
  queryOptions({
    queryKey: ['cards', 'type', id],
    // Contains personal data of the holder, so it is dropped from the cache when the form closes.
    gcTime: 0,
    staleTime: Number.POSITIVE_INFINITY,
    queryFn: ({ signal }) => fetchCardType(id, signal),
    refetchInterval: ({ state }) =>
      isInReview(state.data?.holderCardVo?.status) && CARD_TYPE_POLL_MS,
  });

/** Null if no business card is on sale. */
export const businessCardTypeQuery = queryOptions({
  queryKey: ['cards', 'type', 'business'],
  gcTime: 0,
  staleTime: Number.POSITIVE_INFINITY,
  queryFn: async ({ client, signal }) => {
    const types = await client.fetchQuery(cardTypesQuery);
    const business = types.find((type) => !isPersonalCardType(type));
    return business ? fetchCardType(business.id, signal) : null;
  },
});

const readOccupation = record({ occupationCode: scalarText, description: textOrEmpty });

export const occupationsQuery = queryOptions({
  queryKey: ['cards', 'occupations'],
  queryFn: async ({ signal }) => {
    const read = lenientList(readOccupation);
    const response = await get(`${CARD_API}/getOccupations`, { read, signal });
    return dataOrThrow(response, []).map(({ occupationCode, description }) => ({
      code: occupationCode,
      name: description,
    }));
  },
});

const readUploadedFile = record({ url: text, fileId: textOrEmpty });

export function uploadHolderPhoto(photo: File) {
  const body = new FormData();
  body.append('file', photo);
  return post(`${CARD_API}/upload`, { body, read: readUploadedFile });
}

const readHolderReview = record({
  /** Whether the exchange wants the app to keep polling. */
  ifPolling: flagOrFalse,
  holderStatus: orElse(oneOf(...Object.values(HOLDER_STATUS)), null),
  holderRejectReason: textOrEmpty,
});

const MAX_RETRIES = 6;

/** Review result of a holder who is created with the first payment. */
export const holderReviewQuery = (merchantOrderNo: string) =>
  queryOptions({
    queryKey: ['cards', 'creation', merchantOrderNo],
    gcTime: 0,
    queryFn: async ({ signal }) =>
      dataOrThrow(
        await post(`${CARD_API}/createHolderResult`, {
          body: { merchantOrderNo },
          read: readHolderReview,
          signal,
        }),
      ),
    retry: MAX_RETRIES,
    retryDelay: HOLDER_REVIEW_POLL_MS,
    refetchInterval: ({ state }) => state.data?.ifPolling === true && HOLDER_REVIEW_POLL_MS,
  });
