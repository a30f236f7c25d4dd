import { useEffect, useState } from 'react';

/** Longer than the closing animation of a sheet. */
const LEAVING_MS = 500;

/**
 * Freezes a value while a request is pending, as the request itself changes the figures that the
 * sheet shows. The value stays frozen until the sheet has closed. If the sheet stays open because
 * the request failed, the value is updated again after `LEAVING_MS`.
 */
export function useFrozenWhileSending<T>(value: T, isSending: boolean): T {
  const [kept, keep] = useState<{ readonly value: T } | null>(null);
  if (isSending && !kept) keep({ value });
  useEffect(() => {
    if (isSending || !kept) return;
    const timer = setTimeout(() => keep(null), LEAVING_MS);
    return () => clearTimeout(timer);
  }, [isSending, kept]);
  return kept ? kept.value : value;
}
