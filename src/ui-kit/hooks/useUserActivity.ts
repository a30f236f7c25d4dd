import { useEffect, useEffectEvent } from 'react';

/**
 * Calls `onActivity` on every touch and pointer movement anywhere in the app. The app lock measures
 * inactivity from the last call.
 */
export function useUserActivity(onActivity: () => void) {
  const report = useEffectEvent(onActivity);
  useEffect(() => {
    const listener = () => report();
    const options = { capture: true, passive: true };
    window.addEventListener('pointerdown', listener, options);
    window.addEventListener('pointermove', listener, options);
    return () => {
      window.removeEventListener('pointerdown', listener, options);
      window.removeEventListener('pointermove', listener, options);
    };
  }, []);
}
