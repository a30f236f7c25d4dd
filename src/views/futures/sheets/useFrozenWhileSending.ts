import { useEffect, useState } from 'react';

/** Longer than the closing animation of a sheet. */
const CLOSING_MS = 500;

/**
 * Freezes a value while a request is pending, as the request itself changes the figures that the
 * sheet shows. The value stays frozen until the sheet has closed. If the sheet stays open because
 * the request failed, the value is updated again after `CLOSING_MS`.
 */
export function useFrozenWhileSending<T>(value: T, isSending: boolean): T {
  const [frozen, setFrozen] = useState<{ readonly value: T } | null>(null);
  if (isSending && !frozen) setFrozen({ value });
  useEffect(() => {
    if (isSending || !frozen) return;
    const timer = setTimeout(() => setFrozen(null), CLOSING_MS);
    return () => clearTimeout(timer);
  }, [isSending, frozen]);
  return frozen ? frozen.value : value;
}
