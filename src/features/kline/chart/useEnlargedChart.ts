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
      const others = element.offsetHeight - chart.state.getState().mainHeight;
      animation.enlargeTo(page.clientHeight - others);
    };
    fillPage();
    // Updates the height when indicators are added or the phone is rotated. Not during the
    // animation, when sizes can't be measured correctly.
    const sizes = new ResizeObserver(() => animation.isAnimating || fillPage());
    sizes.observe(element);
    sizes.observe(page);
    page.scrollTo({ top: 0, behavior: 'smooth' });
    chart.movesPrices = true;
    return () => {
      sizes.disconnect();
      chart.movesPrices = false;
      animation.restore();
    };
  }, [chart, animation, section, isEnlarged]);
}
