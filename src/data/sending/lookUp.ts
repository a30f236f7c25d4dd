import type { DateRange } from '@/lib/dates';
import { SLOWEST_GATEWAY_MS } from '@/net/http';
import { log } from '@/platform/log';

/**
 * The ids of all records that look like this change; for a record that exists already, whether the
 * change holds; or, where something else has come of it, the words for that, with the ids if it has made
 * records of its own.
 */
export type Seen =
  readonly string[] | boolean | { readonly instead: string; readonly found?: readonly string[] };

interface LookUpOf<Wanted> {
  /**
   * What it was, and its value, for a user who has gone on to something else: "Transfer 100 USDT". Also of
   * what an earlier version has written down: see `shown`.
   */
  readonly title: (wanted: Wanted) => string;
  /**
   * Looks into the exchange's records. One that is made by a change proves it only when it was made in
   * `time`, `isMadeIn(time, moment)`: by exchange time, from the tap on and for as long as a request can
   * be late. All that a record tells is compared. Null where none could tell.
   */
  readonly find: ((wanted: Wanted, time: DateRange) => Promise<Seen>) | null;
  /** Opens the page on which this change can be seen; `found` are the ids of its records, if any. */
  readonly openRecords?: (wanted: Wanted, found: readonly string[]) => unknown;
  /** Told when it has been found, where that is only the beginning: a top-up under review. */
  readonly placed?: (wanted: Wanted) => string;
  /** "Buy 0.1 BTC" as a headline would read like a question: above it stands that it was placed. */
  readonly isOrder?: boolean;
  /**
   * The exchange's yes isn't the end of it: an order can be canceled at once, or filled while it is taken back.
   * What was said, and not read, is looked up again after a restart.
   */
  readonly mayEndOtherwise?: boolean;
  /** What else there is to do once it has come about, and the page that sent it is gone. */
  readonly afterwards?: (wanted: Wanted) => void;
  /** Told when nobody knows what came of it, in place of the advice to look at the records. */
  readonly unknown?: (wanted: Wanted) => string;
  /** Nobody waits a minute for a setting, as for money, nor has to confirm that he has read of its success. */
  readonly isSetting?: boolean;
}

/** How one change is told apart from others, and found again after a lost answer or a restart. */
export interface LookUp {
  readonly kind: string;
  /** Written down on the device while the change is on its way. */
  readonly wanted: unknown;
  readonly title: () => string;
  readonly find: ((time: DateRange) => Promise<Seen>) | null;
  readonly openRecords: ((found: readonly string[]) => unknown) | null;
  readonly placed: (() => string) | null;
  readonly isOrder: boolean;
  readonly mayEndOtherwise: boolean;
  readonly afterwards: (() => void) | null;
  readonly unknown: (() => string) | null;
  readonly isSetting: boolean;
  /** For how many milliseconds a lost answer is looked for. */
  readonly patience: number;
}

/**
 * By this two changes are alike in the records: all that `find` compares. What only a title says stands
 * beside it under `shown`, and isn't looked at. An earlier version has written less there, or nothing, or
 * one text: what is missing is left out of the title, and never becomes "none".
 */
export const comparedText = (wanted: unknown): string =>
  JSON.stringify(wanted, (name, value) => (name === 'shown' ? undefined : value));

/** `moment` in milliseconds. */
export const isMadeIn = ({ start, end }: DateRange, moment: number | null | undefined): boolean =>
  moment != null && moment >= start.getTime() && moment <= end.getTime();

/** Whether it may have been there at the tap whose record could be made in `time`. */
export const mayBeBefore = ({ end }: DateRange, moment: number | null): boolean =>
  (moment ?? 0) <= end.getTime() - SLOWEST_GATEWAY_MS;

/**
 * For so long the lost answer of a setting is looked for; of anything else as long as a gateway may take, and
 * of nothing longer: other pages count on that (`isOverdue`).
 */
const SETTING_MS = 10_000;

const kinds = new Map<string, (wanted: never) => LookUp>();
let provide: (load: () => Promise<unknown>) => void = () => {};
const provided = new Promise<() => Promise<unknown>>((resolve) => {
  provide = resolve;
});

/** The look-ups lie with their features: start-up hands in what loads them all. */
export const provideLookUps = (load: () => Promise<unknown>) => provide(load);

/**
 * Says how one kind of change is found again. It stands in a file `….lookUp.ts`, which the app loads
 * after a restart, and `wanted` is plain data without secrets: it outlives the page.
 *
 *     export const findPurchase = lookUp('purchase', {
 *       title: ({ amount, coin }: Wanted) => `Purchase of ${amount} ${coin}`,
 *       find: async ({ amount }, time) => (await purchases(time)).filter(…).map(({ id }) => id),
 *       openRecords: () => push('/purchases'),
 *     });
 */
export function lookUp<Wanted>(kind: string, how: LookUpOf<Wanted>) {
  const { find, openRecords, placed, isSetting = false, isOrder = false } = how;
  const { mayEndOtherwise = false, afterwards, unknown } = how;
  const of = (wanted: Wanted): LookUp => ({
    kind,
    wanted,
    title: () => how.title(wanted),
    find: find && ((time) => find(wanted, time)),
    openRecords: openRecords ? (found) => openRecords(wanted, found) : null,
    placed: placed ? () => placed(wanted) : null,
    isOrder,
    mayEndOtherwise,
    afterwards: afterwards ? () => afterwards(wanted) : null,
    unknown: unknown ? () => unknown(wanted) : null,
    isSetting,
    patience: isSetting ? SETTING_MS : SLOWEST_GATEWAY_MS,
  });
  kinds.set(kind, of);
  return of;
}

/** What was written down before a restart. Null for what this version of the app no longer knows. */
export async function lookUpAgain(kind: string, wanted: unknown): Promise<LookUp | null> {
  if (!kinds.has(kind)) await (await provided)();
  const of = kinds.get(kind);
  if (!of) log.warning(`nobody knows how to look up: ${kind}`);
  return of?.(wanted as never) ?? null;
}
