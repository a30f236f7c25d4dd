import { useEffect, useState } from 'react';

/** Longer than a sheet takes to slide away. */
const LEAVING_MS = 500;

/**
 * What a sheet is about is changed by what it sends. Its figures stay as they were at the tap until
 * it is gone; a sheet that stays, since nothing was done, soon follows again.
 */
export function useSteady<T>(value: T, isSending: boolean): T {
  const [kept, keep] = useState<{ readonly value: T } | null>(null);
  if (isSending && !kept) keep({ value });
  useEffect(() => {
    if (isSending || !kept) return;
    const timer = setTimeout(() => keep(null), LEAVING_MS);
    return () => clearTimeout(timer);
  }, [isSending, kept]);
  return kept ? kept.value : value;
}
