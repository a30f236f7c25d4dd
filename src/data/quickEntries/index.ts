export { readBanners, readInvitationLink, readRecommendedPairs } from './EntryConfig';
export { entryChoiceLookUp, entryResetLookUp } from './entryChoice.lookUp';
export { type EntryChoice, updateCachedEntryChoice } from './entryQueries';
export { isEntryVisible } from './isEntryVisible';
export { type EntryLink, type QuickEntry, readQuickEntries, readQuickEntry } from './QuickEntry';
export {
  entriesWithIds,
  groupByCategory,
  type QuickEntries,
  useQuickEntries,
} from './useQuickEntries';
