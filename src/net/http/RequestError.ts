import { l10nTranslate } from '@/texts';
import { type ApiResult, responseIsSuccess } from './ApiResult';

/** A failed result as an error, for query functions and other code that throws. */
export class RequestError extends Error {
  override readonly name = 'RequestError';

  constructor(
    readonly code: string,
    /** What to show to the user. */
    readonly msg: string,
  ) {
    super(`Request Error: ${msg}`);
  }
}

/**
 * `queryFn: () => fetchOrders(page).then(dataOrThrow)`. Where an answer may come without data,
 * say what that stands for: `dataOrThrow(result, [])`.
 */
export function dataOrThrow<T>(result: ApiResult<T>, empty?: T): T {
  if (!responseIsSuccess(result)) throw new RequestError(result.code, result.msg);
  const data = result.data ?? empty;
  if (data === undefined) throw new RequestError('-1', l10nTranslate('common_dataParseError'));
  return data;
}
