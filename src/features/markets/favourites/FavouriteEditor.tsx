/*
 * Lets the user reorder favourites by dragging or by a button that moves one to the top, and
 * delete the ticked ones. The list belongs to the owner: each edit builds a new array and passes
 * it to `onChange`, and the result shows once the owner passes it back as `symbols`. Only the
 * ticks are kept here.
 */
import { ArrowUpToLine } from 'lucide-react';
import { useRef, useState } from 'react';
import type { MarketType } from '@/data/markets';
import { reloadFavourites, useFavourites } from '@/data/markets/favourites';
import { useText } from '@/texts';
import { Checkbox } from '@/ui-kit/CheckRow/Checkbox';
import { CheckRow } from '@/ui-kit/CheckRow/CheckRow';
import { EmptyState } from '@/ui-kit/EmptyState/EmptyState';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { DragHandle } from '@/ui-kit/MotionList/DragHandle';
import { MotionList } from '@/ui-kit/MotionList/MotionList';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { RowListSkeleton } from '@/ui-kit/Skeleton/RowListSkeleton';
import { SymbolName } from '@/views/markets';

interface FavouriteEditorProps {
  readonly market: MarketType;
  /**
   * Serves as both order and identity: symbols are the ids of the rows, so they must be unique.
   */
  readonly symbols: readonly string[];
  /**
   * Receives the whole new list, not the single change.
   */
  readonly onChange: (symbols: readonly string[]) => void;
}

/** Lets the user sort and delete the favourites of one market. */
export function FavouriteEditor({ market, symbols, onChange }: FavouriteEditorProps) {
  const t = useText();
  const scroller = useRef<HTMLDivElement>(null);
  const [selected, setSelected] = useState<readonly string[]>([]);
  // `every` is true for an empty array, so the length is checked as well. The value is derived, so
  // unticking one row also unticks the box for all.
  const isAllSelected = symbols.length > 0 && symbols.every((symbol) => selected.includes(symbol));
  const without = (symbol: string) => symbols.filter((other) => other !== symbol);
  const select = (symbol: string, isSelected: boolean) =>
    setSelected(isSelected ? [...selected, symbol] : selected.filter((other) => other !== symbol));
  // For [A, B, C], moving C gives [C, A, B]. The scroll then brings the moved row into view.
  const moveToTop = (symbol: string) => {
    onChange([symbol, ...without(symbol)]);
    scroller.current?.scrollTo({ top: 0, behavior: 'smooth' });
  };
  // Must stay below the hooks, since the list can become empty while the editor is open.
  if (symbols.length === 0) return <NoFavourites market={market} />;
  return (
    <div className="flex h-full flex-col">
      <div className="flex items-center px-4 py-2 text-11 text-tertiary">
        <span className="flex-1">{t('market_coinPair')}</span>
        <span className="w-18 text-center">{t('market_setTop')}</span>
        <span className="w-11 text-center">{t('market_sort')}</span>
      </div>
      <div ref={scroller} className="min-h-0 flex-1 overflow-y-auto overscroll-y-contain">
        <MotionList
          items={symbols}
          idOf={(symbol) => symbol}
          grip="handle"
          onMove={(from, to) => {
            const moved = symbols[from] ?? '';
            // The symbol is removed before it is inserted, so `to` counts positions in the
            // shortened list. Moving A from 0 to 2 in [A, B, C] leaves [B, C] and then gives [B,
            // C, A].
            onChange(without(moved).toSpliced(to, 0, moved));
          }}
          renderItem={(symbol) => (
            <div className="flex h-13 items-center gap-3 px-4">
              <Checkbox
                label={symbol}
                checked={selected.includes(symbol)}
                onChange={(isSelected) => select(symbol, isSelected)}
              />
              <span className="min-w-0 flex-1">
                <SymbolName market={market} symbol={symbol} className="text-14" />
              </span>
              <span className="grid w-18 place-items-center text-tertiary">
                <IconButton
                  icon={ArrowUpToLine}
                  label={`${t('market_setTop')} ${symbol}`}
                  onClick={() => moveToTop(symbol)}
                />
              </span>
              <DragHandle name={symbol} />
            </div>
          )}
        />
      </div>
      <div className="flex items-center justify-between border-t px-4 pb-(--inset-bottom)">
        <CheckRow
          checked={isAllSelected}
          onChange={(selectsAll) => setSelected(selectsAll ? symbols : [])}
        >
          {t('market_allSelect')}
        </CheckRow>
        <PressableSurface
          disabled={selected.length === 0}
          onClick={() => {
            // Filters the full list, so the remaining symbols keep their order.
            onChange(symbols.filter((symbol) => !selected.includes(symbol)));
            // Without this, deleted symbols would remain ticked and the delete button would stay
            // enabled with nothing to delete.
            setSelected([]);
          }}
          className="h-12 px-2 font-medium text-14 text-danger disabled:text-hint"
        >
          {t('market_delete')}
        </PressableSurface>
      </div>
    </div>
  );
}

/**
 * An empty list alone does not tell whether the favourites are still loading, failed to load or do
 * not exist. The status of the saved favourites decides between these, and `items` is always empty
 * here.
 */
const NoFavourites = ({ market }: Pick<FavouriteEditorProps, 'market'>) => (
  <LoadState
    of={{
      status: useFavourites(market).status,
      items: [],
      refresh: () => reloadFavourites(market),
    }}
    loading={<RowListSkeleton />}
    empty={<EmptyState picture="star" className="py-15" />}
  >
    {() => null}
  </LoadState>
);
