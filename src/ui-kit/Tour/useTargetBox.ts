import { useLayoutEffect, useState } from 'react';
import type { Box, Size } from './placeTourCard';
import type { TourStepEntry } from './tour';

/** Where the target of a step stands, some pixels larger than it is, and how large the screen is. */
export function useTargetBox({ frame, padding = 0 }: TourStepEntry) {
  const [place, setPlace] = useState<{ target: Box; screen: Size } | null>(null);
  useLayoutEffect(() => {
    const element = frame.current?.firstElementChild;
    if (!element) return;
    const measure = () => {
      element.scrollIntoView({ block: 'nearest' });
      const { x, y, width, height } = element.getBoundingClientRect();
      setPlace({
        target: {
          x: x - padding,
          y: y - padding,
          width: width + 2 * padding,
          height: height + 2 * padding,
        },
        screen: { width: innerWidth, height: innerHeight },
      });
    };
    measure();
    const resize = new ResizeObserver(measure);
    resize.observe(element);
    resize.observe(document.documentElement);
    return () => resize.disconnect();
  }, [frame, padding]);
  return place;
}
