import { badParameter } from '../../http/readBody';
import type { Scenario } from '../../scenarios/Scenario';
import { defineExchangeState } from '../state';

type Decision = 'passes' | 'refused';

/**
 * Duration and result of the two reviews of an application: first of the holder, then of the card
 * that the user has paid for. `card` is null if its review never ends.
 */
interface ApplicationOutcome {
  readonly holder: readonly [seconds: number, Decision];
  readonly card: readonly [seconds: number, Decision] | null;
  /** Whether the review is manual, and too slow for the app to poll for its result. */
  readonly isSlow?: boolean;
}

const OUTCOMES = {
  applications: {
    done: { holder: [0, 'passes'], card: [5, 'passes'] },
    'holder waiting': { holder: [60, 'passes'], card: [60, 'passes'], isSlow: true },
    'holder refused': { holder: [0, 'refused'], card: [5, 'refused'] },
    endless: { holder: [0, 'passes'], card: null },
    'card refused': { holder: [0, 'passes'], card: [5, 'refused'] },
  } satisfies Record<string, ApplicationOutcome>,
  topUps: { done: 'done', waits: 'waits', refused: 'refused', failed: 'failed' },
  /** Results of freezing, unfreezing and cancelling cards. */
  changes: { done: 'done', failed: 'failed' },
} as const;

type Subject = keyof typeof OUTCOMES;

/** Results of card applications, top-ups and changes, set by scenarios. */
export const outcomesOf = defineExchangeState('card outcomes', () => ({
  applications: OUTCOMES.applications.done as ApplicationOutcome,
  topUps: 'done' as keyof typeof OUTCOMES.topUps,
  changes: 'done' as keyof typeof OUTCOMES.changes,
}));

function outcomeNamed(subject: Subject, name: unknown) {
  const outcomes: Readonly<Record<string, unknown>> = OUTCOMES[subject];
  if (typeof name !== 'string' || !Object.hasOwn(outcomes, name)) throw badParameter(subject);
  return { [subject]: outcomes[name] };
}

export const cardApplicationsScenario: Scenario = {
  name: 'card applications',
  about:
    'Sets how all card applications end: { "end": "holder waiting" }. Other values: "holder refused", "endless" (endless review), "card refused" (after the payment), "done".',
  begin(exchange, { end = 'done' }) {
    Object.assign(outcomesOf(exchange), outcomeNamed('applications', end));
  },
};

export const cardOutcomesScenario: Scenario = {
  name: 'card outcomes',
  about:
    'Sets how top-ups end ("waits", "refused", "failed" or "done"), and requests to freeze, unfreeze or cancel a card ("failed" or "done"): { "topUps": "waits", "changes": "failed" }.',
  begin(exchange, { topUps = 'done', changes = 'done' }) {
    Object.assign(
      outcomesOf(exchange),
      outcomeNamed('topUps', topUps),
      outcomeNamed('changes', changes),
    );
  },
};
