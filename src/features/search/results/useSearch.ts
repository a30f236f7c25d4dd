import { useQuery } from '@tanstack/react-query';
import { useEffect, useEffectEvent, useState } from 'react';
import { searchQuery } from '../queries';

const PAUSE_MS = 300;

const isSame = (one: string, other: string) => one.toLowerCase() === other.toLowerCase();

/**
 * What the exchange finds for a text, once the fingers rest. Only the last one counts: earlier
 * requests are given up.
 */
export function useSearch(text: string) {
  const keyword = text.trim();
  const [settled, setSettled] = useState('');
  const { data, error, isFetching, refetch } = useQuery({
    ...searchQuery(settled),
    enabled: settled !== '',
  });
  const isWaiting = !isSame(keyword, settled);

  const settle = useEffectEvent((typed: string) => {
    setSettled(typed.trim());
    // Who types the same again after a failure wants another try.
    if (error && !isWaiting) void refetch();
  });
  useEffect(() => {
    const timer = setTimeout(() => settle(text), PAUSE_MS);
    return () => clearTimeout(timer);
  }, [text]);

  return {
    data: isWaiting ? undefined : data,
    error: isWaiting || isFetching ? null : error,
    refetch,
  };
}
