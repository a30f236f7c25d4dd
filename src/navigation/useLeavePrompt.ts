import { useEffect, useEffectEvent } from 'react';
import { setLeavePrompt } from './pressBack';

/** For the first page: the first back press runs `ask`, a second one within two seconds leaves the app. */
export function useLeavePrompt(ask: () => void) {
  const onBack = useEffectEvent(ask);
  useEffect(() => setLeavePrompt(() => onBack()), []);
}
