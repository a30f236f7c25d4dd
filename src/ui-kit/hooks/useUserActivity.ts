import { useEffect, useEffectEvent } from 'react';

/** Every touch and every move of the pointer, wherever it is: the app lock counts from the last one. */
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
