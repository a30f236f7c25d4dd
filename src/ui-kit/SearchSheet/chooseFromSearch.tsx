import { l10nTranslate } from '@/texts';
import { openSheet } from '../Sheet/openSheet';
import { type SearchItem, SearchList } from './SearchList';

interface SearchSheetOptions<Item> {
  /** By default "Please select". */
  title?: string;
  items: readonly Item[];
  /** Code of the selected item. */
  selected?: string | undefined;
}

/**
 * Lets the user select one of many items with a search field, such as a country. Resolves to
 * undefined if they close the sheet without a selection.
 */
export const chooseFromSearch = <Item extends SearchItem>({
  title = l10nTranslate('assets_pleaseSelect'),
  items,
  selected,
}: SearchSheetOptions<Item>) =>
  openSheet<Item>({
    title,
    height: 'full',
    content: (close) => <SearchList items={items} selected={selected} onSelect={close} />,
  });
