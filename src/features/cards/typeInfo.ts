import { queryOptions } from '@tanstack/react-query';
import { CARD_API, cardTerms } from '@/data/cards';
import { integerOrZero, lenientList, record, text, textOrEmpty } from '@/lib/read';
import { dataOrThrow, get } from '@/net/http';

const place = { code: text, name: textOrEmpty };

const readCountry = record({
  ...place,
  cityList: lenientList(record(place)),
});

/** What a kind of card says of itself, whoever asks. */
export const cardTypeInfo = {
  ...cardTerms,
  maxOpenCardCount: integerOrZero,
  /** Who takes it, in one text with commas. */
  redediCardDesc: textOrEmpty,
  cardUsageNotice: textOrEmpty,
  countryInfoList: lenientList(readCountry),
};

const readCardTypeInfo = record(cardTypeInfo);

/** What the exchange says of a kind of card; the holder that it tells besides is left where it is. */
export type CardTypeInfo = ReturnType<typeof readCardTypeInfo>;

/** By the number that the shop has for it. */
export const cardTypeInfoQuery = (id: string) =>
  queryOptions({
    queryKey: ['cards', 'typeInfo', id],
    queryFn: async ({ signal }) =>
      dataOrThrow(
        await get(`${CARD_API}/cardDetail`, { query: { id }, read: readCardTypeInfo, signal }),
      ),
  });
