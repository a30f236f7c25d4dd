import { exchangeState } from '../state';

/** What becomes of top-ups, and of cards that are to be frozen, unfrozen or cancelled. */
export type TopUpOutcome = 'done' | 'waits' | 'refused' | 'failed';
export type ChangeOutcome = 'done' | 'failed';

/** Scenarios choose them. */
export const outcomesOf = exchangeState('card outcomes', () => ({
  topUps: 'done' as TopUpOutcome,
  changes: 'done' as ChangeOutcome,
}));
