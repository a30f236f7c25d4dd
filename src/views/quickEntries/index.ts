export { EntryIcon } from './EntryIcon';
export { isUsableLink, openCampaign, openEntry } from './openEntry';
export { useChangeQuickEntries } from './useChangeQuickEntries';
