import { type Reader, record } from '@/lib/read';

/** How a page comes and goes: over the last one from the side, or from below. */
export type Transition = 'slide' | 'slideUp';

export type Readers = Readonly<Record<string, Reader<unknown>>>;
type NoReaders = Record<never, never>;

/** What is known of a page before its screen is loaded. */
export interface PageRow<
  Params extends Readers = Readers,
  Needs extends Readers = Readers,
  Takes extends Readers = Readers,
  Answer = unknown,
> {
  /** A guest is asked to sign in first. */
  readonly signIn?: boolean;
  readonly transition?: Transition;
  /** Nothing may pop up over it by itself: it asks for a code, a password or the whole screen. */
  readonly undisturbed?: boolean;
  /** What opens meanwhile, by a link or a notification, waits below it: the app lock. */
  readonly staysOnTop?: boolean;
  /** The segments of the path that begin with ":". */
  readonly params?: Params;
  /** Arguments that the opener must give, and those that it may give. */
  readonly needs?: Needs;
  readonly takes?: Takes;
  /** The arguments stand in the address, so that a reload or a link brings them back. Never for secrets. */
  readonly inAddress?: boolean;
  /** What the page can be closed with, for whoever waits for that. Without it there is no answer. */
  readonly answers?: Reader<Answer>;
}

/** A row as it is written down, its readers' types kept. */
export const page = <
  Params extends Readers = NoReaders,
  Needs extends Readers = NoReaders,
  Takes extends Readers = NoReaders,
  Answer = never,
>(
  row: PageRow<Params, Needs, Takes, Answer>,
) => row;

/** The screen's props. Throws a ReadError when something that the page needs is missing. */
export function readArguments(
  row: PageRow,
  extra: unknown,
  params: Readonly<Record<string, string>>,
): Record<string, unknown> {
  return {
    ...record<Record<string, unknown>>({ ...row.needs, ...row.takes })(extra ?? {}),
    ...record<Record<string, unknown>>({ ...row.params })(params),
  };
}
