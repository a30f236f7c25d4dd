import { useQuery } from '@tanstack/react-query';
import { useEffect, useEffectEvent, useState } from 'react';
import { searchQuery } from '../queries';

const TYPING_PAUSE_MS = 300;

const isSameKeyword = (one: string, other: string) => one.toLowerCase() === other.toLowerCase();

/** Searches for a text as soon as the user pauses typing. Cancels earlier requests. */
export function useSearch(text: string) {
  const keyword = text.trim();
  const [searchedKeyword, setSearchedKeyword] = useState('');
  const { data, error, isFetching, refetch } = useQuery({
    ...searchQuery(searchedKeyword),
    enabled: searchedKeyword !== '',
  });
  const isWaiting = !isSameKeyword(keyword, searchedKeyword);

  const startSearch = useEffectEvent((typed: string) => {
    setSearchedKeyword(typed.trim());
    // The search has failed, and the user has typed the same text again: retry.
    if (error && !isWaiting) void refetch();
  });
  useEffect(() => {
    const timer = setTimeout(() => startSearch(text), TYPING_PAUSE_MS);
    return () => clearTimeout(timer);
  }, [text]);

  return {
    data: isWaiting ? undefined : data,
    error: isWaiting || isFetching ? null : error,
    refetch,
  };
}
