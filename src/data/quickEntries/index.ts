export { readBanners, readCommonLink, readRecommendedPairs } from './EntryConfig';
export { findEntryChoice, findUnknownReset } from './entryChoice.lookUp';
export { type EntryChoice, showEntryChoice } from './entryQueries';
export { isEntryShown } from './isEntryShown';
export { type EntryLink, type QuickEntry, readQuickEntries, readQuickEntry } from './QuickEntry';
export {
  entriesWithIds,
  inCategories,
  type QuickEntries,
  useQuickEntries,
} from './useQuickEntries';
