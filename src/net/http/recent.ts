import { MINUTE } from '@/lib/dates';

/** So long an answer counts for who sees it again: an older one would be taken for today's. */
export const RECENT_MS = 5 * MINUTE;

/**
 * For what money leaves with, and for what isn't meant for every eye: out of sight it is forgotten, and whoever
 * comes back waits for a new answer. All else stays, so that he finds his page as he has left it.
 */
export const soonForgotten = { gcTime: RECENT_MS } as const;
