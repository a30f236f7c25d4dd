/*
 * Lays out the body of the chart page for one symbol. The symbol table decides what is rendered:
 * without the symbol there is only the price header above a skeleton or a retry button, and with
 * it the chart and the order book too. The enlarged state belongs to the parent, which is asked to
 * change it through `onEnlarge`.
 */
import { Activity, type RefObject, useLayoutEffect, useRef } from 'react';
import { reloadSymbols, type SymbolRef, useSymbolTable } from '@/data/markets';
import type { ChartController } from '@/ui-kit/chart';
import { FailedState } from '@/ui-kit/LoadState/LoadState';
import { Skeleton, SkeletonBlock } from '@/ui-kit/Skeleton/Skeleton';
import { TableSkeleton } from '@/ui-kit/Skeleton/TableSkeleton';
import { BookTabs } from '../book/BookTabs';
import { ChartSection } from '../chart/ChartSection';
import { PriceHeader } from '../header/PriceHeader';

interface KlineContentProps extends SymbolRef {
  readonly chart: ChartController;
  /** Element that contains the chart. */
  readonly section: RefObject<HTMLElement | null>;
  readonly isEnlarged: boolean;
  readonly onEnlarge: (enlarged: boolean) => void;
}

/** Price, chart and order book, one below the other. An enlarged chart hides the rest. */
export function KlineContent({
  chart,
  section,
  isEnlarged,
  onEnlarge,
  ...symbolRef
}: KlineContentProps) {
  // Includes the market because both markets can have a symbol such as `BTCUSDT`. As the `key` of
  // `BookTabs`, a new name also resets the tabs.
  const name = `${symbolRef.market} ${symbolRef.symbol}`;
  useScrollToTopOnChange(section, name);
  const { market, symbol } = symbolRef;
  // Independent of `status`, so a symbol that is already in the table stays visible if a reload is
  // running or has failed.
  const isSymbolLoaded = useSymbolTable(market, ({ bySymbol }) => bySymbol.has(symbol));
  const status = useSymbolTable(market, (table) => table.status);
  if (!isSymbolLoaded) {
    return (
      <>
        <PriceHeader {...symbolRef} />
        {status === 'loading' ? (
          <ContentSkeleton />
        ) : (
          <FailedState onRetry={() => reloadSymbols(market)} className="py-16" />
        )}
      </>
    );
  }
  // While enlarged, the header shrinks to a row of height zero and `inert` keeps focus out of it.
  // `Activity` hides the tabs but keeps their state.
  return (
    <>
      <div
        inert={isEnlarged}
        className={`grid transition-[grid-template-rows,opacity] duration-260 ${isEnlarged ? 'grid-rows-[0fr] opacity-0' : 'grid-rows-[1fr]'}`}
      >
        <div className="min-h-0 overflow-clip">
          <PriceHeader {...symbolRef} />
        </div>
      </div>
      <ChartSection
        {...symbolRef}
        ref={section}
        chart={chart}
        isEnlarged={isEnlarged}
        onEnlarge={onEnlarge}
      />
      <Activity mode={isEnlarged ? 'hidden' : 'visible'}>
        <BookTabs key={name} {...symbolRef} />
      </Activity>
    </>
  );
}

/** Displayed until the symbol's data is loaded. Prices and amounts can't be formatted before. */
const ContentSkeleton = () => (
  <div className="px-4">
    <Skeleton className="space-y-3">
      <SkeletonBlock className="h-6 w-60" />
      <SkeletonBlock className="h-80 w-full" />
    </Skeleton>
    <TableSkeleton rows={6} />
  </div>
);

/** Scrolls to the top when the symbol changes, but not when the user returns to the page. */
function useScrollToTopOnChange(content: RefObject<HTMLElement | null>, name: string) {
  const lastName = useRef(name);
  useLayoutEffect(() => {
    // The ref outlives a rerun of the effect, so an unchanged name leaves the scroll position
    // alone.
    if (lastName.current === name) return;
    lastName.current = name;
    content.current?.closest('.page-scroller')?.scrollTo({ top: 0 });
  }, [content, name]);
}
