export { EntryIcon } from './EntryIcon';
export { chooseDeposit } from './menus';
export { isUsableLink, openCampaign, openEntry } from './openEntry';
export { useChangeQuickEntries } from './useChangeQuickEntries';
