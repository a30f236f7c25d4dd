import { formatDecimal } from '@/lib/numbers';

const written = (count: number | null) => (count === null ? '--' : formatDecimal(count, 0));

/** How many copy a lead trader, and how many can. */
export const followerCount = (
  followers: number | null,
  { maxFollowers }: { readonly maxFollowers: number | null },
): string => `${written(followers)}/${written(maxFollowers)}`;
