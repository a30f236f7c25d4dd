import { badParameter } from '../../http/readBody';
import type { Scenario } from '../../scenarios/Scenario';
import { exchangeState } from '../state';

type Decision = 'passes' | 'refused';

/** How many seconds each review of an application takes, and its end; null for one without an end. */
interface Course {
  readonly holder: readonly [seconds: number, Decision];
  readonly payment: readonly [seconds: number, Decision] | null;
  /** Nobody needs to ask again soon: people look at it. */
  readonly isSlow?: boolean;
}

const OUTCOMES = {
  applications: {
    done: { holder: [0, 'passes'], payment: [5, 'passes'] },
    'holder waiting': { holder: [60, 'passes'], payment: [60, 'passes'], isSlow: true },
    'holder refused': { holder: [0, 'refused'], payment: [5, 'refused'] },
    endless: { holder: [0, 'passes'], payment: null },
    'card refused': { holder: [0, 'passes'], payment: [5, 'refused'] },
  } satisfies Record<string, Course>,
  topUps: { done: 'done', waits: 'waits', refused: 'refused', failed: 'failed' },
  /** Of cards that are to be frozen, unfrozen or cancelled. */
  changes: { done: 'done', failed: 'failed' },
} as const;

type Subject = keyof typeof OUTCOMES;

/** What becomes of whatever is wanted of cards. */
export const outcomesOf = exchangeState('card outcomes', () => ({
  applications: OUTCOMES.applications.done as Course,
  topUps: 'done' as keyof typeof OUTCOMES.topUps,
  changes: 'done' as keyof typeof OUTCOMES.changes,
}));

function outcomeNamed(subject: Subject, name: unknown) {
  const known: Readonly<Record<string, unknown>> = OUTCOMES[subject];
  if (typeof name !== 'string' || !Object.hasOwn(known, name)) throw badParameter(subject);
  return { [subject]: known[name] };
}

export const cardApplications: Scenario = {
  name: 'card applications',
  about:
    'Sets how all card applications end: { "end": "holder waiting" }. Other values: "holder refused", "endless" (endless review), "card refused" (after the payment), "done".',
  begin(exchange, { end = 'done' }) {
    Object.assign(outcomesOf(exchange), outcomeNamed('applications', end));
  },
};

export const cardOutcomes: Scenario = {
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
