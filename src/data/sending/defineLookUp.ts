import type { DateRange } from '@/lib/dates';
import { MAX_ARRIVAL_DELAY_MS } from '@/net/http';
import { log } from '@/platform/log';

/**
 * Result of searching the exchange's records for an action:
 * - the IDs of all records that match it
 * - if it changes an existing record: whether the change took effect
 * - if the result differs from the request: a message about it, with the IDs of the records that
 *   the action has created
 */
export type LookUpResult =
  | readonly string[]
  | boolean
  | { readonly deviationText: string; readonly found?: readonly string[] };

interface LookUpDefinition<Wanted> {
  /**
   * Names the action and its value for users who have moved on to another page: "Transfer of 100
   * USDT". `wanted` may come from an older app version, see `comparedText`.
   */
  readonly title: (wanted: Wanted) => string;
  /**
   * Searches the exchange's records for the action, comparing everything that a record contains.
   * Only records created in `time` count, see `isCreatedWithin`. `time` is exchange time. It starts
   * shortly before the tap, or before an earlier identical action whose record may be found, too,
   * and ends when the request can no longer arrive. Null if no record could show the result.
   */
  readonly find: ((wanted: Wanted, time: DateRange) => Promise<LookUpResult>) | null;
  /** Opens the page that shows the result. `found` has the IDs of the action's records, if any. */
  readonly openRecords?: (wanted: Wanted, found: readonly string[]) => unknown;
  /**
   * Success message, if "This went through." would be wrong, as for a top-up that is still under
   * review.
   */
  readonly successText?: (wanted: Wanted) => string;
  /**
   * For orders: the success message becomes the headline, with the title below it. "Buy 0.1 BTC" as
   * a headline would read like a question.
   */
  readonly isOrder?: boolean;
  /**
   * The outcome can change after the exchange has accepted the action: an order can be cancelled
   * immediately, or filled while it is being cancelled. After a restart, an outcome that the user
   * hasn't seen is therefore checked again.
   */
  readonly canOutcomeChange?: boolean;
  /** Runs after a success if the page that sent the action is gone and can't do the rest itself. */
  readonly afterwards?: (wanted: Wanted) => void;
  /**
   * Message if the outcome can't be determined. By default the user is advised to check the
   * records.
   */
  readonly unknownText?: (wanted: Wanted) => string;
  /**
   * For settings: if the response is missing, the records are searched for only
   * `SETTING_SEARCH_MS`. Success is shown as a toast that the user needn't confirm.
   */
  readonly isSetting?: boolean;
}

/**
 * Identifies an action, and finds its outcome in the exchange's records if the response is missing
 * or the app was restarted.
 */
export interface LookUp {
  readonly kind: string;
  /** Parameters of the action. Stored on the device while it is pending. */
  readonly wanted: unknown;
  readonly title: () => string;
  readonly find: ((time: DateRange) => Promise<LookUpResult>) | null;
  readonly openRecords: ((found: readonly string[]) => unknown) | null;
  readonly successText: (() => string) | null;
  readonly isOrder: boolean;
  readonly canOutcomeChange: boolean;
  readonly afterwards: (() => void) | null;
  readonly unknownText: (() => string) | null;
  readonly isSetting: boolean;
  /** Milliseconds to search the records if the response is missing. */
  readonly searchTimeout: number;
}

/**
 * Returns the part of `wanted` that `find` compares. Two actions with the same text look the same
 * in the records.
 *
 * Values that only the title needs belong in `wanted.shown`, which is ignored here. Entries of
 * older app versions may have no `shown`, fewer values in it, or a single string. The title must
 * leave out missing values, not call them "none".
 */
export const comparedText = (wanted: unknown): string =>
  JSON.stringify(wanted, (name, value) => (name === 'shown' ? undefined : value));

/** `moment` is exchange time in milliseconds. */
export const isCreatedWithin = (
  { start, end }: DateRange,
  moment: number | null | undefined,
): boolean => moment != null && moment >= start.getTime() && moment <= end.getTime();

/**
 * Returns whether something created at `moment` may have existed when the user tapped. The range is
 * the one that `find` gets.
 */
export const mayPredateTap = ({ end }: DateRange, moment: number | null): boolean =>
  (moment ?? 0) <= end.getTime() - MAX_ARRIVAL_DELAY_MS;

/**
 * Time to search the records if the response to a setting is missing. All other searches take
 * `MAX_ARRIVAL_DELAY_MS`. None may take longer, as `isOverdue` relies on that.
 */
const SETTING_SEARCH_MS = 10_000;

const lookUpsByKind = new Map<string, (wanted: never) => LookUp>();
let resolveLoader: (load: () => Promise<unknown>) => void = () => {};
const lookUpLoader = new Promise<() => Promise<unknown>>((resolve) => {
  resolveLoader = resolve;
});

/** Sets the function that loads the look-ups of all features. Called at start-up. */
export const setLookUpLoader = (load: () => Promise<unknown>) => resolveLoader(load);

/**
 * Defines how one kind of action is found in the records. Put it in a file called `….lookUp.ts`:
 * the app loads these after a restart. `wanted` must be plain data without secrets, as it is stored
 * on the device.
 *
 *     export const purchaseLookUp = defineLookUp('purchase', {
 *       title: ({ amount, coin }: Wanted) => `Purchase of ${amount} ${coin}`,
 *       find: async ({ amount }, time) => (await purchases(time)).filter(…).map(({ id }) => id),
 *       openRecords: () => push('/purchases'),
 *     });
 */
export function defineLookUp<Wanted>(kind: string, definition: LookUpDefinition<Wanted>) {
  const { find, openRecords, successText, isSetting = false, isOrder = false } = definition;
  const { canOutcomeChange = false, afterwards, unknownText } = definition;
  const createLookUp = (wanted: Wanted): LookUp => ({
    kind,
    wanted,
    title: () => definition.title(wanted),
    find: find && ((time) => find(wanted, time)),
    openRecords: openRecords ? (found) => openRecords(wanted, found) : null,
    successText: successText ? () => successText(wanted) : null,
    isOrder,
    canOutcomeChange,
    afterwards: afterwards ? () => afterwards(wanted) : null,
    unknownText: unknownText ? () => unknownText(wanted) : null,
    isSetting,
    searchTimeout: isSetting ? SETTING_SEARCH_MS : MAX_ARRIVAL_DELAY_MS,
  });
  lookUpsByKind.set(kind, createLookUp);
  return createLookUp;
}

/**
 * Restores the look-up of a stored attempt. Returns null if this app version doesn't know its kind.
 */
export async function restoreLookUp(kind: string, wanted: unknown): Promise<LookUp | null> {
  if (!lookUpsByKind.has(kind)) await (await lookUpLoader)();
  const createLookUp = lookUpsByKind.get(kind);
  if (!createLookUp)
    log.warning(`Restoring the look-up of a stored attempt failed: unknown kind ${kind}`);
  return createLookUp?.(wanted as never) ?? null;
}
