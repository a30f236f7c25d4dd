import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { watchPlace } from '@/ui-kit/overlays/watchPlace';
import { fetchDialCode } from '@/views/countries';
import { isRegistered } from '../queries';
import { type Account, addressOf, isComplete } from './Account';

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

/**
 * Whether the exchange has this account: null until `check` has found out, and again as soon as
 * another one is typed.
 */
export function useRegistered(account: Account) {
  const [answer, setAnswer] = useState<{ key: string; known: boolean } | null>(null);
  const asking = useRef<{ key: string; answer: Promise<boolean | null> }>(null);

  async function check(): Promise<boolean | null> {
    if (!isComplete(account)) return null;
    const isHere = watchPlace();
    const key = addressOf(account);
    // A tap on the button leaves the field too, and waits for the same answer.
    if (asking.current?.key !== key) asking.current = { key, answer: isRegistered(account) };
    const known = await asking.current.answer;
    if (asking.current?.key === key) asking.current = null;
    // Leaving the page is a way to leave the field too: then nobody waits for the answer.
    if (!isHere()) return null;
    // An exchange that can't say changes nothing.
    if (known !== null) setAnswer({ key, known });
    return known;
  }
  return { known: answer?.key === addressOf(account) ? answer.known : null, check };
}
