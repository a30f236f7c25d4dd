import { Activity, type RefObject } from 'react';
import type { Listed } from '@/data/markets';
import type { ChartController } from '@/ui-kit/chart';
import { BookTabs } from '../book/BookTabs';
import { ChartSection } from '../chart/ChartSection';
import { PriceHeader } from '../header/PriceHeader';
import { useTopOnChange } from './useTopOnChange';

interface KlineContentProps extends Listed {
  readonly chart: ChartController;
  /** The part with the chart. */
  readonly section: RefObject<HTMLElement | null>;
  readonly isEnlarged: boolean;
  readonly onEnlarge: (enlarged: boolean) => void;
}

/** Price, chart and book below each other; an enlarged chart has all the place. */
export function KlineContent({
  chart,
  section,
  isEnlarged,
  onEnlarge,
  ...listed
}: KlineContentProps) {
  const name = `${listed.market} ${listed.symbol}`;
  useTopOnChange(section, name);
  return (
    <>
      <div
        inert={isEnlarged}
        className={`grid transition-[grid-template-rows,opacity] duration-260 ${isEnlarged ? 'grid-rows-[0fr] opacity-0' : 'grid-rows-[1fr]'}`}
      >
        <div className="min-h-0 overflow-clip">
          <PriceHeader {...listed} />
        </div>
      </div>
      <ChartSection
        {...listed}
        ref={section}
        chart={chart}
        isEnlarged={isEnlarged}
        onEnlarge={onEnlarge}
      />
      <Activity mode={isEnlarged ? 'hidden' : 'visible'}>
        <BookTabs key={name} {...listed} />
      </Activity>
    </>
  );
}
