import { useEffect, useEffectEvent } from 'react';
import { watchForeground } from '@/platform/appLifecycle';

/**
 * Tells when the page comes into view, and when it is covered, closed or left for another app.
 * What simply runs while a page is shown needs no more than an effect.
 */
export function usePageVisibility(onChange: (visible: boolean) => void) {
  const report = useEffectEvent(onChange);
  useEffect(() => {
    let visible = false;
    const tell = (now: boolean) => {
      if (now === visible) return;
      visible = now;
      report(now);
    };
    const stop = watchForeground(tell);
    return () => {
      stop();
      tell(false);
    };
  }, []);
}
