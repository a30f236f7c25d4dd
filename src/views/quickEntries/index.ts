export { EntryIcon } from './EntryIcon';
export { openDepositMenu } from './menus';
export { isUsableLink, openCampaign, openEntry } from './openEntry';
export { useChangeQuickEntries } from './useChangeQuickEntries';
