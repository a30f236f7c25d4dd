import { useQuery } from '@tanstack/react-query';
import { useSession } from '@/session';
import { type LocaleTag, useAppLocale } from '@/texts';
import { type EntryConfig, eachOnce, MOST_CHOSEN, readEntryConfig } from './EntryConfig';
import { type EntryCatalogue, entryCatalogueQuery, entryConfigQuery } from './entryQueries';
import { inOwnLanguage } from './entryTitles';
import { entryPlatform, isEntryShown } from './isEntryShown';
import type { QuickEntry } from './QuickEntry';

export interface EntryCategory {
  readonly id: string;
  readonly name: string;
  readonly entries: readonly QuickEntry[];
}

export interface QuickEntries {
  /** Everything that the user may open, category by category. */
  readonly all: readonly QuickEntry[];
  /** What stands on the home page, in the order that the user gave it. */
  readonly chosen: readonly QuickEntry[];
  /** What stands there before the user chooses. */
  readonly usualIds: readonly number[];
  readonly mostChosen: number;
  readonly isOnHome: boolean;
}

const byPlace = (one: QuickEntry, other: QuickEntry) =>
  one.categorySort - other.categorySort || one.sort - other.sort;

/** In their order, those that exist, each once. */
export function entriesWithIds(
  entries: readonly QuickEntry[],
  ids: readonly number[],
): readonly QuickEntry[] {
  const byId = new Map(entries.map((entry) => [entry.id, entry]));
  return [...new Set(ids)].flatMap((id) => (id >= 0 && byId.get(id)) || []);
}

/** A user's own records don't say which coin they are about: those for everybody do. */
const withSymbols = (own: readonly QuickEntry[], shared: readonly QuickEntry[]) =>
  own.map((entry) => {
    const known = entry.id >= 0 && !entry.symbol && shared.find(({ id }) => id === entry.id);
    return known ? { ...entry, symbol: known.symbol } : entry;
  });

interface Viewer {
  readonly locale: LocaleTag;
  readonly isSignedIn: boolean;
  /** Null for a guest. */
  readonly catalogue: EntryCatalogue | null;
}

/** What a user sees of the shortcuts that the exchange has set up. */
export function arrangeEntries(config: EntryConfig, viewer: Viewer): QuickEntries {
  const { locale, isSignedIn, catalogue } = viewer;
  const own = withSymbols(catalogue?.entries ?? [], config.entries);
  const shown = (own.length > 0 ? own : config.entries)
    .filter((entry) => isEntryShown(entry, isSignedIn))
    .flatMap((entry) => inOwnLanguage(entry, locale) ?? []);
  const all = eachOnce(shown.toSorted(byPlace));
  const usual = config.usualIdsOf[entryPlatform()] ?? config.usualIds;
  const ids = isSignedIn ? (catalogue?.items ?? usual) : shown.map(({ id }) => id);
  const mostChosen = isSignedIn ? (catalogue?.mostChosen ?? config.mostChosen) : MOST_CHOSEN;
  return {
    all,
    chosen: entriesWithIds(all, ids).slice(0, mostChosen),
    usualIds: usual,
    mostChosen,
    isOnHome: catalogue?.homeVisible ?? true,
  };
}

const categoryOf = ({ categoryId, categoryName }: QuickEntry) => categoryId || categoryName;

/** In the order in which their first entries stand. */
export const inCategories = (entries: readonly QuickEntry[]): readonly EntryCategory[] =>
  [...new Set(entries.map(categoryOf))].map((id) => {
    const own = entries.filter((entry) => categoryOf(entry) === id);
    return { id, name: own[0]?.categoryName.trim() ?? '', entries: own };
  });

/** Where nobody can say what everybody has: who has shortcuts of his own needs no others. */
const UNKNOWN_CONFIG = readEntryConfig({});

/** The user's shortcuts, in the shape that `LoadState` takes. */
export function useQuickEntries() {
  const locale = useAppLocale();
  const uid = useSession((session) => session.uid);
  const config = useQuery(entryConfigQuery(locale));
  const catalogue = useQuery({
    ...entryCatalogueQuery(uid ?? '', locale),
    enabled: uid !== null,
  });
  const own = uid === null ? null : catalogue.data;
  const shared =
    config.data ?? (config.isFetched && own?.entries.length ? UNKNOWN_CONFIG : undefined);
  return {
    data:
      shared && own !== undefined
        ? arrangeEntries(shared, { locale, isSignedIn: uid !== null, catalogue: own })
        : undefined,
    error: config.error ?? catalogue.error,
    /** Answers whether what is needed has come. */
    async refetch(): Promise<boolean> {
      const [{ isSuccess }, now] = await Promise.all([
        config.refetch(),
        uid === null ? null : catalogue.refetch(),
      ]);
      return now ? now.isSuccess && (isSuccess || !!now.data?.entries.length) : isSuccess;
    },
  };
}
