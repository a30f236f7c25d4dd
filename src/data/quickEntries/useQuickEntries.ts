import { useQuery } from '@tanstack/react-query';
import { useSession } from '@/session';
import { type LocaleTag, useAppLocale } from '@/texts';
import {
  type EntryConfig,
  MAX_HOME_ENTRIES,
  readEntryConfig,
  removeDuplicateEntries,
} from './EntryConfig';
import { type EntryCatalogue, entryCatalogueQuery, entryConfigQuery } from './entryQueries';
import { localizeEntry } from './entryTitles';
import { entryPlatform, isEntryVisible } from './isEntryVisible';
import type { QuickEntry } from './QuickEntry';

export interface EntryCategory {
  readonly id: string;
  readonly name: string;
  readonly entries: readonly QuickEntry[];
}

export interface QuickEntries {
  /** All shortcuts that the user may open, sorted by category. */
  readonly all: readonly QuickEntry[];
  /** Shortcuts on the home page, in the user's order. */
  readonly selected: readonly QuickEntry[];
  /** IDs of the shortcuts on the home page by default. */
  readonly defaultIds: readonly number[];
  readonly maxEntries: number;
  /** Whether the home page displays the shortcuts at all. */
  readonly isOnHome: boolean;
}

const compareInCategoryOrder = (one: QuickEntry, other: QuickEntry) =>
  one.categorySort - other.categorySort || one.sort - other.sort;

/**
 * Returns the entries with these IDs, in the order of `ids`. Leaves out duplicates, unknown IDs,
 * and -1, which means that an entry has no ID.
 */
export function entriesWithIds(
  entries: readonly QuickEntry[],
  ids: readonly number[],
): readonly QuickEntry[] {
  const byId = new Map(entries.map((entry) => [entry.id, entry]));
  return [...new Set(ids)].flatMap((id) => (id >= 0 && byId.get(id)) || []);
}

/** The user's own entries lack the coin. Take it from the general entry with the same ID. */
const withSymbols = (own: readonly QuickEntry[], general: readonly QuickEntry[]) =>
  own.map((entry) => {
    const generalEntry =
      entry.id >= 0 && !entry.symbol && general.find(({ id }) => id === entry.id);
    return generalEntry ? { ...entry, symbol: generalEntry.symbol } : entry;
  });

interface Viewer {
  readonly locale: LocaleTag;
  readonly isSignedIn: boolean;
  /** Null if the user isn't signed in, or has no catalogue. */
  readonly catalogue: EntryCatalogue | null;
}

/** Selects and sorts the shortcuts that this user sees. */
export function arrangeEntries(config: EntryConfig, viewer: Viewer): QuickEntries {
  const { locale, isSignedIn, catalogue } = viewer;
  const own = withSymbols(catalogue?.entries ?? [], config.entries);
  const visible = (own.length > 0 ? own : config.entries)
    .filter((entry) => isEntryVisible(entry, isSignedIn))
    .flatMap((entry) => localizeEntry(entry, locale) ?? []);
  const all = removeDuplicateEntries(visible.toSorted(compareInCategoryOrder));
  const defaultIds = config.platformDefaultIds[entryPlatform()] ?? config.defaultIds;
  const ids = isSignedIn ? (catalogue?.items ?? defaultIds) : visible.map(({ id }) => id);
  const maxEntries = isSignedIn ? (catalogue?.maxEntries ?? config.maxEntries) : MAX_HOME_ENTRIES;
  return {
    all,
    selected: entriesWithIds(all, ids).slice(0, maxEntries),
    defaultIds,
    maxEntries,
    isOnHome: catalogue?.homeVisible ?? true,
  };
}

const categoryOf = ({ categoryId, categoryName }: QuickEntry) => categoryId || categoryName;

/** Groups entries by category. The categories are in the order of their first entries. */
export const groupByCategory = (entries: readonly QuickEntry[]): readonly EntryCategory[] =>
  [...new Set(entries.map(categoryOf))].map((id) => {
    const entriesOfCategory = entries.filter((entry) => categoryOf(entry) === id);
    return {
      id,
      name: entriesOfCategory[0]?.categoryName.trim() ?? '',
      entries: entriesOfCategory,
    };
  });

/**
 * Used if the general configuration can't be loaded: users with a catalogue of their own don't need
 * it.
 */
const UNKNOWN_CONFIG = readEntryConfig({});

/** Returns the user's shortcuts in the form that `LoadState` takes. */
export function useQuickEntries() {
  const locale = useAppLocale();
  const uid = useSession((session) => session.uid);
  const config = useQuery(entryConfigQuery(locale));
  const catalogue = useQuery({
    ...entryCatalogueQuery(uid ?? '', locale),
    enabled: uid !== null,
  });
  const ownCatalogue = uid === null ? null : catalogue.data;
  const general =
    config.data ?? (config.isFetched && ownCatalogue?.entries.length ? UNKNOWN_CONFIG : undefined);
  return {
    data:
      general && ownCatalogue !== undefined
        ? arrangeEntries(general, { locale, isSignedIn: uid !== null, catalogue: ownCatalogue })
        : undefined,
    error: config.error ?? catalogue.error,
    /** Returns whether the required data has loaded. */
    async refetch(): Promise<boolean> {
      const [{ isSuccess }, catalogueResult] = await Promise.all([
        config.refetch(),
        uid === null ? null : catalogue.refetch(),
      ]);
      return catalogueResult
        ? catalogueResult.isSuccess && (isSuccess || !!catalogueResult.data?.entries.length)
        : isSuccess;
    },
  };
}
