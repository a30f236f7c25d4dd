import { useQuery } from '@tanstack/react-query';
import { useEffect, useEffectEvent, useState } from 'react';
import { searchQuery } from '../queries';

const PAUSE_MS = 300;

const isSame = (one: string, other: string) => one.toLowerCase() === other.toLowerCase();

/** Searches for a text as soon as the user pauses typing. Cancels earlier requests. */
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
    // The search has failed, and the user has typed the same text again: retry.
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
