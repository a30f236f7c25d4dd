import { type RefObject, useEffect, useState } from 'react';
import type { ChartController } from '@/ui-kit/chart';
import { ChartHeightAnimation } from './ChartHeightAnimation';

/**
 * While `isEnlarged` is set, gives the candles all the height that the rest of `section` leaves on
 * the page.
 */
export function useEnlargedChart(
  chart: ChartController,
  section: RefObject<HTMLElement | null>,
  isEnlarged: boolean,
) {
  const [animation] = useState(() => new ChartHeightAnimation(chart));
  useEffect(() => {
    const element = section.current;
    const page = element?.closest('.page-scroller');
    if (!isEnlarged || !element || !page) return;
    const fillPage = () => {
      const otherHeight = element.offsetHeight - chart.state.getState().mainHeight;
      animation.enlargeTo(page.clientHeight - otherHeight);
    };
    fillPage();
    // Updates the height when indicators are added or the phone is rotated. Not during the
    // animation, when sizes can't be measured correctly.
    const observer = new ResizeObserver(() => animation.isAnimating || fillPage());
    observer.observe(element);
    observer.observe(page);
    page.scrollTo({ top: 0, behavior: 'smooth' });
    chart.movesPrices = true;
    return () => {
      observer.disconnect();
      chart.movesPrices = false;
      animation.restore();
    };
  }, [chart, animation, section, isEnlarged]);
}
