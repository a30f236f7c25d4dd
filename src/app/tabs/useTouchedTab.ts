import { useEffect, useEffectEvent, useState } from 'react';
import type { MainTab } from '@/navigation';
import { afterNextPaint } from '@/ui-kit/frames/afterNextPaint';

/**
 * Marks a tab in the tab bar as soon as it is tapped, and only then renders its page, which takes
 * long on a slow phone. `useDeferredValue` would restart rendering with each new price, and delay
 * the page much longer.
 */
export function useTouchedTab(displayed: MainTab, show: (tab: MainTab) => void) {
  const [touched, touch] = useState<MainTab | null>(null);
  const showTouched = useEffectEvent(() => {
    if (touched) show(touched);
    touch(null);
  });
  useEffect(() => (touched ? afterNextPaint(() => showTouched()) : undefined), [touched]);
  return { highlighted: touched ?? displayed, touch };
}
