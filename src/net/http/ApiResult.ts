import { l10nTranslate } from '@/texts';

/** Result of a request. `get` and `post` never throw. */
export interface ApiResult<T> {
  /**
   * "0" or "200" for success. "-1" if the client has no better code, for example without a
   * response.
   */
  readonly code: string;
  /**
   * Message for the user, in their language. Empty if there is nothing to show, or if the user has
   * already been informed.
   */
  readonly msg: string;
  /** Flag sent by the exchange. To check for success, use `responseIsSuccess` instead. */
  readonly succ: boolean;
  readonly data: T | null;
  /**
   * Whether a server or a gateway has failed (status 5xx), rather than refused the request. The
   * request may still have been carried out.
   */
  readonly isInDoubt?: boolean;
  /** Whether it is certain that no part of the request was sent. Only phones can know this. */
  readonly wasNeverSent?: boolean;
  /**
   * Whether the request took ten seconds or more. If it failed, the user sees the error before the
   * next attempt.
   */
  readonly tookLong?: boolean;
}

export const responseIsSuccess = (result: { readonly code: string }) =>
  result.code === '0' || result.code === '200';

/**
 * Returns whether there was no readable response, or a server error (code 5xx). To find out whether
 * an action may have been carried out, use `mayHaveReachedExchange`.
 */
export const isNetworkOrServerError = ({ code }: { readonly code: string }): boolean =>
  code === '-1' || /^5\d\d$/.test(code);

/**
 * Returns whether the exchange may have received the request: there was no readable response, or a
 * server or gateway had an error. Code 500 in a normal response is a refusal, and a 503 of the
 * exchange itself means that it is closed.
 */
export const mayHaveReachedExchange = (result: Pick<ApiResult<unknown>, 'code' | 'isInDoubt'>) =>
  result.code === '-1' || (isNetworkOrServerError(result) && result.isInDoubt === true);

/**
 * Maximum time in which a request without a response may still reach the exchange: a gateway that
 * has timed out doesn't stop a request that it has already forwarded.
 */
export const MAX_ARRIVAL_DELAY_MS = 60_000;

export const failure = (code: string, msg: string): ApiResult<never> => ({
  code,
  msg,
  succ: false,
  data: null,
});

/** Failed result as an error, for query functions and other code that throws. */
export class RequestError extends Error {
  override readonly name = 'RequestError';

  constructor(
    readonly code: string,
    readonly msg: string,
    readonly isInDoubt = false,
    readonly tookLong = false,
  ) {
    super(`Request Error: ${msg}`);
  }
}

/**
 * Returns the data of a result, or throws a `RequestError`. If a successful response may lack data,
 * pass a default: `dataOrThrow(result, [])`.
 *
 *   queryFn: () => fetchOrders(page).then(dataOrThrow)
 */
export function dataOrThrow<T>(result: ApiResult<T>, empty?: T): T {
  if (!responseIsSuccess(result)) {
    // Not in doubt: code that sends an action reads `isInDoubt` from the result itself.
    throw new RequestError(result.code, result.msg, false, result.tookLong);
  }
  const data = result.data ?? empty;
  if (data === undefined) throw new RequestError('-1', l10nTranslate('common_dataParseError'));
  return data;
}
