import { lookUp } from '@/data/sending';
import { dataOrThrow } from '@/net/http';
import { l10nTranslate } from '@/texts';
import { type EntryChoice, fetchEntryChoice } from './entryQueries';

export const findEntryChoice = lookUp('quickEntries', {
  title: () => l10nTranslate('sending_quickEntries'),
  isSetting: true,
  async find({ items, homeVisible }: Partial<EntryChoice>) {
    const now = dataOrThrow(await fetchEntryChoice());
    return (
      (items === undefined || now.items.join() === items.join()) &&
      (homeVisible === undefined || now.homeVisible === homeVisible)
    );
  },
});

/** Where nobody knows what everybody has, no record tells of the way back to it. */
export const findUnknownReset = lookUp('quickEntriesReset', {
  title: () => l10nTranslate('sending_quickEntries'),
  isSetting: true,
  find: null,
});
