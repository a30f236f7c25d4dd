import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { createStillHereCheck } from '@/ui-kit/overlays/createStillHereCheck';
import { fetchDialCode } from '@/views/countries';
import { isRegistered } from '../authRequests';
import { type Account, isComplete, loginNameOf } from './Account';

/**
 * Calls `onDetected` with the dial code of the user's location, if the exchange can determine it.
 */
export function useDialCodeDetection(onDetected: (dialCode: string) => void) {
  const notify = useEffectEvent(onDetected);
  useEffect(() => {
    let isUnmounted = false;
    void fetchDialCode().then((dialCode) => {
      if (dialCode && !isUnmounted) notify(dialCode);
    });
    return () => {
      isUnmounted = true;
    };
  }, []);
}

/**
 * Checks whether the account is registered. `isRegistered` is null until `check` has a result,
 * and again once the user types a different account.
 */
export function useRegistrationCheck(account: Account) {
  const [result, setResult] = useState<{ key: string; exists: boolean } | null>(null);
  const pendingCheck = useRef<{ key: string; request: Promise<boolean | null> }>(null);

  async function check(): Promise<boolean | null> {
    if (!isComplete(account)) return null;
    const isStillHere = createStillHereCheck();
    const key = loginNameOf(account);
    // Tapping the button also takes the focus from the field. Both checks share one request.
    if (pendingCheck.current?.key !== key)
      pendingCheck.current = { key, request: isRegistered(account) };
    const exists = await pendingCheck.current.request;
    if (pendingCheck.current?.key === key) pendingCheck.current = null;
    // Leaving the page also takes the focus from the field. The result is no longer needed then.
    if (!isStillHere()) return null;
    // If the request failed, keep the previous result.
    if (exists !== null) setResult({ key, exists });
    return exists;
  }
  return { isRegistered: result?.key === loginNameOf(account) ? result.exists : null, check };
}
