import { l10nTranslate } from '@/texts';

/** What every request comes back with; none of them throws. */
export interface ApiResult<T> {
  /** "0" or "200" for success, "-1" when the client itself has nothing better to tell. */
  readonly code: string;
  /** For the user, in their language; empty when there is nothing (more) to say. */
  readonly msg: string;
  /** The exchange's own flag. It doesn't decide: ask `responseIsSuccess`. */
  readonly succ: boolean;
  readonly data: T | null;
  /** A server in trouble says so, or one on the way to it: what was asked may be done all the same. */
  readonly isInDoubt?: boolean;
  /** A phone knows for certain that nothing of it has got out. */
  readonly neverLeft?: boolean;
  /** Whoever has waited for it hears what has come of it before another try. */
  readonly tookLong?: boolean;
}

export const responseIsSuccess = (result: { readonly code: string }) =>
  result.code === '0' || result.code === '200';

/** Nobody has answered, or a server in trouble: that says nothing of what was asked. */
export const isLost = ({ code }: { readonly code: string }): boolean =>
  code === '-1' || /^5\d\d$/.test(code);

/**
 * No answer, one that can't be read, and trouble on the way: the exchange may have what was sent. Some of
 * its services number what they refuse "500", and say why; its own 503 says that it is closed.
 */
export const mayHaveArrived = (result: Pick<ApiResult<unknown>, 'code' | 'isInDoubt'>) =>
  result.code === '-1' || (isLost(result) && result.isInDoubt === true);

/** For how long that may still arrive: a gateway that gives up doesn't take back what it has passed on. */
export const SLOWEST_GATEWAY_MS = 60_000;

export const failure = (code: string, msg: string): ApiResult<never> => ({
  code,
  msg,
  succ: false,
  data: null,
});

/** A failed result as an error, for query functions and other code that throws. */
export class RequestError extends Error {
  override readonly name = 'RequestError';

  constructor(
    readonly code: string,
    /** What to show to the user. */
    readonly msg: string,
    readonly isInDoubt = false,
    readonly tookLong = false,
  ) {
    super(`Request Error: ${msg}`);
  }
}

/**
 * `queryFn: () => fetchOrders(page).then(dataOrThrow)`. Where an answer may come without data,
 * say what that stands for: `dataOrThrow(result, [])`.
 */
export function dataOrThrow<T>(result: ApiResult<T>, empty?: T): T {
  if (!responseIsSuccess(result)) {
    throw new RequestError(result.code, result.msg, false, result.tookLong);
  }
  const data = result.data ?? empty;
  if (data === undefined) throw new RequestError('-1', l10nTranslate('common_dataParseError'));
  return data;
}
