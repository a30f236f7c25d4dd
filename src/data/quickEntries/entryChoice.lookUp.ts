import { defineLookUp } from '@/data/sending';
import { dataOrThrow } from '@/net/http';
import { l10nTranslate } from '@/texts';
import { type EntryChoice, fetchEntryChoice } from './entryQueries';

export const entryChoiceLookUp = defineLookUp('quickEntries', {
  title: () => l10nTranslate('sending_quickEntries'),
  isSetting: true,
  async find({ items, homeVisible }: Partial<EntryChoice>) {
    const current = dataOrThrow(await fetchEntryChoice());
    return (
      (items === undefined || current.items.join() === items.join()) &&
      (homeVisible === undefined || current.homeVisible === homeVisible)
    );
  },
});

/**
 * Used for a reset to the default shortcuts if their IDs aren't loaded. The app then has nothing to
 * compare the user's shortcuts with, and can't check whether the reset went through.
 */
export const entryResetLookUp = defineLookUp('quickEntriesReset', {
  title: () => l10nTranslate('sending_quickEntries'),
  isSetting: true,
  find: null,
});
