export { EntryIcon } from './EntryIcon';
export { isUsableLink, openEntry } from './openEntry';
