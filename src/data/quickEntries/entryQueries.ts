import { type QueryClient, queryOptions } from '@tanstack/react-query';
import { persistedQuery } from '@/data/persisted';
import { anything, record } from '@/lib/read';
import { dataOrThrow, get, post } from '@/net/http';
import { APP_VERSION } from '@/platform/config';
import { userResponseKey } from '@/platform/storage';
import type { LocaleTag } from '@/texts';
import { clampMaxEntries, readEntryConfig } from './EntryConfig';
import { fieldsOf, idsOf, integerOf, listOf, switchOf } from './looseValues';
import { type QuickEntry, readQuickEntries } from './QuickEntry';

const FRESH_TIME_MS = 60_000;

/**
 * Stores the response unparsed: after an update, the app may read fields that this version ignores.
 */
export const entryConfigQuery = (locale: LocaleTag) =>
  queryOptions({
    queryKey: ['quickEntries', 'config', locale],
    ...persistedQuery(`home_quick_entries_${locale}`, anything, async () =>
      dataOrThrow(
        await post('/operations/api/app/common/app_config_data_v7', { body: {}, read: anything }),
      ),
    ),
    select: readEntryConfig,
    staleTime: FRESH_TIME_MS,
  });

const readChoice = record({ items: idsOf, homeVisible: (value) => switchOf(value, true) });

/**
 * A user's selection for the home page: the IDs of the shortcuts in order, and whether they are
 * displayed at all.
 */
export type EntryChoice = ReturnType<typeof readChoice>;

export const fetchEntryChoice = () =>
  get('/operations/api/app_kingkong/user', {
    query: { appVersion: APP_VERSION },
    read: readChoice,
  });

/**
 * Stands for the default shortcuts in the cached response. The app sets it if the exchange has sent
 * no catalogue and the user changes only `homeVisible`.
 */
const DEFAULT_ITEMS = 'usual';

/** Shortcuts that are available to one user, and the user's selection. */
export interface EntryCatalogue extends Pick<EntryChoice, 'homeVisible'> {
  /** Null for the default shortcuts. */
  readonly items: EntryChoice['items'] | null;
  /** Empty if the exchange sends no shortcuts for this user. The general ones apply then. */
  readonly entries: readonly QuickEntry[];
  /** Null if the general maximum applies. */
  readonly maxEntries: number | null;
}

export function readCatalogue(value: unknown): EntryCatalogue {
  const { selected, categories } = fieldsOf(value);
  const choice = fieldsOf(selected);
  const slots = integerOf(choice.maxSlots);
  return {
    ...readChoice(choice),
    ...(choice.items === DEFAULT_ITEMS && { items: null }),
    // Here 0 counts as 1, the minimum. In the general configuration it means "not set".
    maxEntries: slots === undefined ? null : clampMaxEntries(Math.max(slots, 1)),
    entries: listOf(categories).flatMap((category, categorySort) => {
      const fields = fieldsOf(category);
      return readQuickEntries(fields.entries, { category: fields, categorySort });
    }),
  };
}

const catalogueKey = (uid: string) => ['quickEntries', 'catalogue', uid] as const;

export const entryCatalogueQuery = (uid: string, locale: LocaleTag) =>
  queryOptions({
    queryKey: [...catalogueKey(uid), locale],
    ...persistedQuery(
      userResponseKey(`home_quick_entries_${locale}`, uid),
      anything,
      async ({ client, queryKey }) =>
        dataOrThrow(
          await get('/operations/api/app_kingkong/user/catalog', {
            query: { appVersion: APP_VERSION },
            read: anything,
          }),
          // If the response contains no catalogue, keep the cached one.
          client.getQueryData(queryKey) ?? null,
        ),
    ),
    /** Null if the exchange has never sent a catalogue. The general shortcuts apply then. */
    select: (response) => (response === null ? null : readCatalogue(response)),
    staleTime: FRESH_TIME_MS,
  });

/**
 * Displays the user's new selection immediately, then reloads it from the exchange. With null, it
 * only reloads.
 */
export async function updateCachedEntryChoice(
  client: QueryClient,
  uid: string,
  changes: Partial<EntryChoice> | null,
) {
  const queryKey = catalogueKey(uid);
  // A response in flight may still contain the old selection.
  await client.cancelQueries({ queryKey });
  if (changes) {
    client.setQueriesData({ queryKey }, (last) => {
      if (last === undefined) return last;
      const { selected, ...others } = fieldsOf(last ?? { selected: { items: DEFAULT_ITEMS } });
      return { ...others, selected: { ...fieldsOf(selected), ...changes } };
    });
  }
  void client.invalidateQueries({ queryKey });
}
