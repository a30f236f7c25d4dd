import { type Reader, record } from '@/lib/read';

/** Direction from which a page moves in: from the side or from below. */
export type Transition = 'slide' | 'slideUp';

export type Readers = Readonly<Record<string, Reader<unknown>>>;
type NoReaders = Record<never, never>;

/** Properties of a page that are needed before its screen is loaded. */
export interface PageDefinition<
  Params extends Readers = Readers,
  Needs extends Readers = Readers,
  Takes extends Readers = Readers,
  ReturnValue = unknown,
> {
  /** Whether the user has to sign in first. */
  readonly signIn?: boolean;
  readonly transition?: Transition;
  /**
   * Whether the user must not be interrupted by prompts, because the page asks for a code or a
   * password, or uses the whole screen.
   */
  readonly undisturbed?: boolean;
  /** For the lock screen: pages that a link or a notification opens are placed below it. */
  readonly staysOnTop?: boolean;
  /** Readers for the segments of the path that begin with `:`. */
  readonly params?: Params;
  /** Readers for the required arguments (`needs`) and the optional ones (`takes`). */
  readonly needs?: Needs;
  readonly takes?: Takes;
  /**
   * Whether the arguments are part of the URL, so that a reload or a link restores them. Never use
   * this for secrets.
   */
  readonly argumentsInUrl?: boolean;
  /**
   * Reader for the value that the page can be closed with. Without it, the opener receives
   * undefined.
   */
  readonly returns?: Reader<ReturnValue>;
}

/** Returns its argument. Only needed so that TypeScript infers the types of the readers. */
export const page = <
  Params extends Readers = NoReaders,
  Needs extends Readers = NoReaders,
  Takes extends Readers = NoReaders,
  ReturnValue = never,
>(
  definition: PageDefinition<Params, Needs, Takes, ReturnValue>,
) => definition;

/**
 * Returns the props of the screen. Throws a `ReadError` if a required argument is missing or
 * invalid.
 */
export function readArguments(
  definition: PageDefinition,
  extra: unknown,
  params: Readonly<Record<string, string>>,
): Record<string, unknown> {
  return {
    ...record<Record<string, unknown>>({ ...definition.needs, ...definition.takes })(extra ?? {}),
    ...record<Record<string, unknown>>({ ...definition.params })(params),
  };
}
