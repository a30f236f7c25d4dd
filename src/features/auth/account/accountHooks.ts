import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { createStillHereCheck } from '@/ui-kit/overlays/createStillHereCheck';
import { fetchDialCode } from '@/views/countries';
import { isRegistered } from '../queries';
import { type Account, isComplete, loginNameOf } from './Account';

/** Calls `onKnown` with the dial code of the user's location, if the exchange can determine it. */
export function useDialCodeDetection(onKnown: (dialCode: string) => void) {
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

/**
 * Checks whether the account is registered. `known` is null until `check` has a result, and again
 * once the user types a different account.
 */
export function useRegistrationCheck(account: Account) {
  const [answer, setAnswer] = useState<{ key: string; known: boolean } | null>(null);
  const asking = useRef<{ key: string; answer: Promise<boolean | null> }>(null);

  async function check(): Promise<boolean | null> {
    if (!isComplete(account)) return null;
    const isHere = createStillHereCheck();
    const key = loginNameOf(account);
    // Tapping the button also takes the focus from the field. Both checks share one request.
    if (asking.current?.key !== key) asking.current = { key, answer: isRegistered(account) };
    const known = await asking.current.answer;
    if (asking.current?.key === key) asking.current = null;
    // Leaving the page also takes the focus from the field. The result is no longer needed then.
    if (!isHere()) return null;
    // If the request failed, keep the previous result.
    if (known !== null) setAnswer({ key, known });
    return known;
  }
  return { known: answer?.key === loginNameOf(account) ? answer.known : null, check };
}
