export { isEntryShown } from './isEntryShown';
export { type EntryLink, type QuickEntry, readQuickEntries, readQuickEntry } from './QuickEntry';
export { useChangeQuickEntries } from './useChangeQuickEntries';
export {
  entriesWithIds,
  inCategories,
  type QuickEntries,
  useQuickEntries,
} from './useQuickEntries';
