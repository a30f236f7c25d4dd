import { queryOptions } from '@tanstack/react-query';
import { CARD_API, cardTermReaders } from '@/data/cards';
import { integerZeroIfMissing, lenientList, record, text, textOrEmpty } from '@/lib/read';
import { dataOrThrow, get } from '@/net/http';

const codeAndName = { code: text, name: textOrEmpty };

const readCountry = record({
  ...codeAndName,
  cityList: lenientList(record(codeAndName)),
});

/** Fields of a card type that are the same for all users. */
export const cardTypeInfoFields = {
  ...cardTermReaders,
  maxOpenCardCount: integerZeroIfMissing,
  /** Merchants that accept the card, in one text separated by commas. */
  redediCardDesc: textOrEmpty,
  cardUsageNotice: textOrEmpty,
  countryInfoList: lenientList(readCountry),
};

const readCardTypeInfo = record(cardTypeInfoFields);

/**
 * Details of a card type. The response also contains the user's data as a cardholder, which isn't
 * read here.
 */
export type CardTypeInfo = ReturnType<typeof readCardTypeInfo>;

/** `id` is the number of the card type in the card shop, not its `cardTypeId`. */
export const cardTypeInfoQuery = (id: string) =>
  queryOptions({
    queryKey: ['cards', 'typeInfo', id],
    queryFn: async ({ signal }) =>
      dataOrThrow(
        await get(`${CARD_API}/cardDetail`, { query: { id }, read: readCardTypeInfo, signal }),
      ),
  });
