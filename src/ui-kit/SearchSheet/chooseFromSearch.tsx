import { l10nTranslate } from '@/texts';
import { openSheet } from '../Sheet/openSheet';
import { type SearchItem, SearchList } from './SearchList';

interface SearchRequest<Item> {
  /** "Please select" unless given. */
  title?: string;
  items: readonly Item[];
  /** The code of what is chosen now. */
  selected?: string | undefined;
}

/** Lets the user find one of many: a country, an occupation. Undefined when they choose none. */
export const chooseFromSearch = <Item extends SearchItem>({
  title = l10nTranslate('assets_pleaseSelect'),
  items,
  selected,
}: SearchRequest<Item>) =>
  openSheet<Item>({
    title,
    height: 'full',
    content: (close) => <SearchList items={items} selected={selected} onSelect={close} />,
  });
