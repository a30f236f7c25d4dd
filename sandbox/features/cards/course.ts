import { badParameter, decimalField } from '../../http/readBody';
import type { Scenario } from '../../scenarios/Scenario';
import { exchangeState } from '../state';
import { cardTypesOf } from './cardTypes';

type Outcome = 'passes' | 'refused';

/** How many seconds each review takes, and its end; null for one without an end. */
interface Course {
  readonly holder: readonly [seconds: number, Outcome];
  readonly payment: readonly [seconds: number, Outcome] | null;
  /** Nobody needs to ask again soon: people look at it. */
  readonly isSlow?: boolean;
}

const COURSES = {
  done: { holder: [0, 'passes'], payment: [5, 'passes'] },
  'holder waiting': { holder: [60, 'passes'], payment: [60, 'passes'], isSlow: true },
  'holder refused': { holder: [0, 'refused'], payment: [5, 'refused'] },
  endless: { holder: [0, 'passes'], payment: null },
  'card refused': { holder: [0, 'passes'], payment: [5, 'refused'] },
} as const satisfies Record<string, Course>;

const isCourse = (name: unknown): name is keyof typeof COURSES =>
  typeof name === 'string' && Object.hasOwn(COURSES, name);

const chosen = exchangeState('card applications', () => ({ course: COURSES.done as Course }));

export const courseOf = (exchange: Parameters<typeof chosen>[0]) => chosen(exchange).course;

export const cardApplications: Scenario = {
  name: 'card applications',
  about:
    'From now on all applications for a card end in the same way: { "end": "holder waiting" }, or "holder refused", "endless" (a review without end), "card refused" (after the payment), "done".',
  begin(exchange, { end = 'done' }) {
    if (!isCourse(end)) throw badParameter('end');
    chosen(exchange).course = COURSES[end];
  },
};

export const cardPrice: Scenario = {
  name: 'card price',
  about: 'From now on a new card costs something else: { "price": "12" }.',
  begin(exchange, options) {
    const price = decimalField({ price: '12', ...options }, 'price');
    for (const type of cardTypesOf(exchange)) type.price = price;
  },
};
