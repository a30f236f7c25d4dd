import { useEffect, useEffectEvent, useState } from 'react';
import type { MainTab } from '@/navigation';
import { afterPicture } from '@/ui-kit/frames/afterPicture';

/**
 * The tab that the bar shows, which answers the finger first: a page can take long to work out on a
 * slow phone. `useDeferredValue` would begin anew at each price, and the page would come much later.
 */
export function useTouchedTab(shown: MainTab, show: (tab: MainTab) => void) {
  const [touched, touch] = useState<MainTab | null>(null);
  const showTouched = useEffectEvent(() => {
    if (touched) show(touched);
    touch(null);
  });
  useEffect(() => (touched ? afterPicture(() => showTouched()) : undefined), [touched]);
  return { marked: touched ?? shown, touch };
}
