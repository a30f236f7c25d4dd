/*
 * Draws the controls that narrow the list of spot coins. The bar holds no state: the filter and
 * the search mode belong to the parent, and changes go back through the two callbacks. During a
 * search the checkbox is out of sight, but its setting stays in the filter and still applies.
 */
import { Search } from 'lucide-react';
import { useText } from '@/texts';
import { CheckRow } from '@/ui-kit/CheckRow/CheckRow';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { SearchField } from '@/ui-kit/SearchField/SearchField';
import type { CoinFilter } from './spotCoins';

interface CoinBarProps {
  readonly filter: CoinFilter;
  readonly onFilter: (filter: CoinFilter) => void;
  readonly isSearching: boolean;
  readonly onSearching: (isSearching: boolean) => void;
}

/** Sticky bar above the coins. Contains a heading, or the search field during a search. */
export function CoinBar({ filter, onFilter, isSearching, onSearching }: CoinBarProps) {
  const t = useText();
  // Copies the filter so that a new search text doesn't reset `hidesSmall`.
  const search = (text: string) => onFilter({ ...filter, search: text });
  // Clears the text as well as leaving the search. Otherwise the list would remain filtered by a
  // text that is no longer visible.
  const cancel = () => {
    search('');
    onSearching(false);
  };
  // Losing focus ends the search only if the field is empty, so the user can scroll through or tap
  // the results. A text of spaces counts as not empty here.
  return (
    <div className="sticky top-0 z-10 flex min-h-13 items-center gap-3 bg-page px-4">
      {isSearching ? (
        <>
          <SearchField
            autoFocus
            value={filter.search}
            onChange={search}
            placeholder={t('assets_searchCoin')}
            onBlur={() => filter.search === '' && onSearching(false)}
          />
          <PressableSurface
            onClick={cancel}
            className="touch-target shrink-0 rounded font-medium text-14"
          >
            {t('common_cancel')}
          </PressableSurface>
        </>
      ) : (
        <>
          <h2 className="min-w-0 flex-1 font-bold text-16">{t('assets_spotCryptocurrency')}</h2>
          <CheckRow
            checked={filter.hidesSmall}
            onChange={(hidesSmall) => onFilter({ ...filter, hidesSmall })}
          >
            {t('assets_hideZeroBalance')}
          </CheckRow>
          <IconButton
            icon={Search}
            label={t('assets_searchCoin')}
            onClick={() => onSearching(true)}
            className="-me-1.5"
          />
        </>
      )}
    </div>
  );
}
