import { formatDecimal } from '@/lib/numbers';

const countText = (count: number | null) => (count === null ? '--' : formatDecimal(count, 0));

/** Formats the number of followers and its maximum, such as "12/100". */
export const formatFollowerCount = (
  followers: number | null,
  { maxFollowers }: { readonly maxFollowers: number | null },
): string => `${countText(followers)}/${countText(maxFollowers)}`;
