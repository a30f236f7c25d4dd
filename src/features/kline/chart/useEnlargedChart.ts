import { type RefObject, useEffect, useState } from 'react';
import type { ChartController } from '@/ui-kit/chart';
import { ChartHeight } from './ChartHeight';

/** While `isEnlarged`, the candles take all the height that the rest of `section` leaves of the page. */
export function useEnlargedChart(
  chart: ChartController,
  section: RefObject<HTMLElement | null>,
  isEnlarged: boolean,
) {
  const [height] = useState(() => new ChartHeight(chart));
  useEffect(() => {
    const element = section.current;
    const page = element?.closest('.page-scroller');
    if (!isEnlarged || !element || !page) return;
    const fillPage = () => {
      const others = element.offsetHeight - chart.state.getState().mainHeight;
      height.enlargeTo(page.clientHeight - others);
    };
    fillPage();
    // Panes come and go, and the page may be turned. While the chart grows, the page is behind it.
    const sizes = new ResizeObserver(() => height.isGliding || fillPage());
    sizes.observe(element);
    sizes.observe(page);
    page.scrollTo({ top: 0, behavior: 'smooth' });
    chart.movesPrices = true;
    return () => {
      sizes.disconnect();
      chart.movesPrices = false;
      height.restore();
    };
  }, [chart, height, section, isEnlarged]);
}
