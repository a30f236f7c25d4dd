import type { Query, QueryClient, QueryKey } from '@tanstack/react-query';
import { MINUTE } from '@/lib/dates';

/** So long an answer counts for who sees it again: an older one would be taken for today's. */
export const RECENT_MS = 5 * MINUTE;

export const isRecent = ({ state }: Pick<Query, 'state'>): boolean =>
  Math.abs(Date.now() - state.dataUpdatedAt) < RECENT_MS;

/**
 * For what money leaves with, and for what isn't meant for every eye: out of sight it is forgotten, and whoever
 * comes back waits for a new answer. All else stays, so that he finds his page as he has left it.
 */
export const soonForgotten = { gcTime: RECENT_MS } as const;

/**
 * For after a change: asks anew for what is in sight, and for what was a moment ago, so that who goes back doesn't
 * see what was there before. All that was ever looked at would be too much: it is asked for when it is seen again.
 */
export const reloadRecent = (client: QueryClient, { queryKey }: { readonly queryKey: QueryKey }) =>
  Promise.all([
    client.invalidateQueries({ queryKey }),
    client.refetchQueries({ queryKey, type: 'inactive', predicate: isRecent }),
  ]);
