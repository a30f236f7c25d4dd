/*
 * Defines the queries for the earn banners and for the frequently asked questions, together with
 * the readers that check and filter the responses. Unpublished entries are dropped while reading,
 * so users of the queries don't have to look at `status` again. Translations are kept unfiltered
 * in `extList`, and `findTranslation` applies the published check to them when a locale is known.
 */
import { queryOptions } from '@tanstack/react-query';
import { lenientList, optional, type Reader, record, textOrEmpty, wholeNumber } from '@/lib/read';
import { dataOrThrow, get } from '@/net/http';
import { type LocaleTag, parseExchangeLocale } from '@/texts';

const PUBLISHED = 1;

const readBanner = record({
  id: textOrEmpty,
  positionNumber: wholeNumber,
  status: wholeNumber,
  /** Link that a tap opens; empty if there is none. */
  accessUrl: textOrEmpty,
  imageUrl: textOrEmpty,
  /** Translated images. */
  extList: optional(
    lenientList(record({ langType: textOrEmpty, imageUrl: textOrEmpty, status: wholeNumber })),
    [],
  ),
});

/**
 * Derived from the reader, so a field added there appears in the type as well.
 */
export type EarnBanner = ReturnType<typeof readBanner>;

/**
 * Banners without an image are dropped too, as there would be nothing to show. Positions 3, 1, 2
 * come out as 1, 2, 3; `sort` works in place, but on the new array that `filter` returned.
 */
const readBanners: Reader<readonly EarnBanner[]> = (value) =>
  lenientList(readBanner)(value)
    .filter(({ status, imageUrl }) => status === PUBLISHED && imageUrl !== '')
    .sort((one, other) => one.positionNumber - other.positionNumber);

export const bannersQuery = queryOptions({
  queryKey: ['earnBanners'],
  queryFn: ({ signal }) =>
    get('/api/earn/product/banner/list', {
      headers: { 'raduvaza-device-type': 'app' },
      read: readBanners,
      signal,
    }).then(dataOrThrow),
});

const readQuestion = record({
  id: textOrEmpty,
  title: textOrEmpty,
  content: textOrEmpty,
  status: wholeNumber,
  /** Translations of the question and its answer. */
  extList: optional(
    lenientList(
      record({
        langType: textOrEmpty,
        title: textOrEmpty,
        content: textOrEmpty,
        status: wholeNumber,
      }),
    ),
    [],
  ),
});

export type EarnQuestion = ReturnType<typeof readQuestion>;

const readQuestions: Reader<readonly EarnQuestion[]> = (value) =>
  lenientList(readQuestion)(value).filter(({ status }) => status === PUBLISHED);

/**
 * With a `staleTime` of 0, cached questions count as outdated at once, so they can be shown
 * immediately and are fetched again when next used.
 */
export const questionsQuery = queryOptions({
  queryKey: ['earnQuestions'],
  staleTime: 0,
  // Passing on `signal` lets the query client abort the request when the query is cancelled.
  queryFn: ({ signal }) =>
    get('/api/earn/product/faq/list', { read: readQuestions, signal }).then(dataOrThrow),
});

/**
 * The part that translations of banners and of questions share. `findTranslation` is generic over
 * it, so its result keeps the other fields, such as `title` or `imageUrl`.
 */
interface Translation {
  readonly langType: string;
  readonly status: number;
}

/** Returns the published translation for the locale, if there is one. */
export const findTranslation = <T extends Translation>(
  translations: readonly T[],
  locale: LocaleTag,
) =>
  translations.find(
    ({ langType, status }) => status === PUBLISHED && parseExchangeLocale(langType) === locale,
  );
