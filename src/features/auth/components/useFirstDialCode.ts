import { useEffect, useEffectEvent } from 'react';
import { fetchDialCode } from '@/views/countries';

/** Tells the dial code of where the user is, when the exchange knows it. */
export function useFirstDialCode(onKnown: (dialCode: string) => void) {
  const tell = useEffectEvent(onKnown);
  useEffect(() => {
    let isGone = false;
    void fetchDialCode().then((dialCode) => {
      if (dialCode && !isGone) tell(dialCode);
    });
    return () => {
      isGone = true;
    };
  }, []);
}
