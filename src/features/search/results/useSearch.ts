import { useQuery } from '@tanstack/react-query';
import { useEffect, useState } from 'react';
import { searchQuery } from '../queries';

const PAUSE = 300;

/** What was typed last, once the fingers rest; the first text counts at once. */
function useSettled(text: string): string {
  const [settled, setSettled] = useState(text);
  useEffect(() => {
    const timer = setTimeout(() => setSettled(text), PAUSE);
    return () => clearTimeout(timer);
  }, [text]);
  return settled;
}

const isSame = (one: string, other: string) => one.toLowerCase() === other.toLowerCase();

/** What the exchange finds for a text. Only the last one counts: earlier requests are given up. */
export function useSearch(text: string) {
  const keyword = text.trim();
  const settled = useSettled(keyword);
  const isWaiting = !isSame(keyword, settled);
  const { data, error, isFetching, refetch } = useQuery({
    ...searchQuery(settled),
    enabled: settled !== '',
  });
  return {
    data: isWaiting ? undefined : data,
    error: isWaiting || isFetching ? null : error,
    refetch,
  };
}
