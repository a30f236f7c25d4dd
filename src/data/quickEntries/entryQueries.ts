import { type QueryClient, queryOptions } from '@tanstack/react-query';
import { rememberedQuery } from '@/data/remembered';
import { anything, record } from '@/lib/read';
import { dataOrThrow, get, post } from '@/net/http';
import { APP_VERSION } from '@/platform/config';
import { answerOfUser } from '@/platform/storage';
import type { LocaleTag } from '@/texts';
import { mostChosenOf, readEntryConfig } from './EntryConfig';
import { fieldsOf, idsOf, integerOf, listOf, switchOf } from './looseValues';
import { type QuickEntry, readQuickEntries } from './QuickEntry';

const FRESH_TIME_MS = 60_000;

/** Kept as it was sent: a later version of the app may understand more of it. */
export const entryConfigQuery = (locale: LocaleTag) =>
  queryOptions({
    queryKey: ['quickEntries', 'config', locale],
    ...rememberedQuery(`home_quick_entries_${locale}`, anything, async () =>
      dataOrThrow(
        await post('/operations/api/app/common/app_config_data_v7', { body: {}, read: anything }),
      ),
    ),
    select: readEntryConfig,
    staleTime: FRESH_TIME_MS,
  });

const readChoice = record({ items: idsOf, homeVisible: (value) => switchOf(value, true) });

/** What one user has put on the home page, by number and in order. */
export type EntryChoice = ReturnType<typeof readChoice>;

export const fetchEntryChoice = () =>
  get('/operations/api/app_kingkong/user', {
    query: { appVersion: APP_VERSION },
    read: readChoice,
  });

/** Stands in the place of `items` for who has chosen none, and has no catalogue that would name them. */
const USUAL = 'usual';

/** What there is for one user, and what he has made of it. */
export interface EntryCatalogue extends Pick<EntryChoice, 'homeVisible'> {
  /** Null for the usual ones. */
  readonly items: EntryChoice['items'] | null;
  /** Empty where the exchange has none for him: then he has what everybody has. */
  readonly entries: readonly QuickEntry[];
  /** Null where it is as many as for everybody. */
  readonly mostChosen: number | null;
}

export function readCatalogue(value: unknown): EntryCatalogue {
  const { selected, categories } = fieldsOf(value);
  const choice = fieldsOf(selected);
  const slots = integerOf(choice.maxSlots);
  return {
    ...readChoice(choice),
    ...(choice.items === USUAL && { items: null }),
    // 0 is the least here; for everybody it means that nothing is said.
    mostChosen: slots === undefined ? null : mostChosenOf(Math.max(slots, 1)),
    entries: listOf(categories).flatMap((category, categorySort) => {
      const fields = fieldsOf(category);
      return readQuickEntries(fields.entries, { category: fields, categorySort });
    }),
  };
}

const catalogueOf = (uid: string) => ['quickEntries', 'catalogue', uid] as const;

export const entryCatalogueQuery = (uid: string, locale: LocaleTag) =>
  queryOptions({
    queryKey: [...catalogueOf(uid), locale],
    ...rememberedQuery(
      answerOfUser(`home_quick_entries_${locale}`, uid),
      anything,
      async ({ client, queryKey }) =>
        dataOrThrow(
          await get('/operations/api/app_kingkong/user/catalog', {
            query: { appVersion: APP_VERSION },
            read: anything,
          }),
          // An answer without a catalogue changes nothing.
          client.getQueryData(queryKey) ?? null,
        ),
    ),
    /** Null where there has never been one: then he has what everybody has. */
    select: (sent) => (sent === null ? null : readCatalogue(sent)),
    staleTime: FRESH_TIME_MS,
  });

/** Lets the pages have what the user has just chosen, and asks whether it is so. */
export async function showEntryChoice(
  client: QueryClient,
  uid: string,
  chosen: Partial<EntryChoice> | null,
) {
  const queryKey = catalogueOf(uid);
  // An answer that was already on its way tells of the time before.
  await client.cancelQueries({ queryKey });
  if (chosen) {
    client.setQueriesData({ queryKey }, (last) => {
      if (last === undefined) return last;
      const { selected, ...others } = fieldsOf(last ?? { selected: { items: USUAL } });
      return { ...others, selected: { ...fieldsOf(selected), ...chosen } };
    });
  }
  void client.invalidateQueries({ queryKey });
}
