import { describeError, log } from '@/platform/log';
import { l10nTranslate } from '@/texts';
import { type ApiResult, failure } from './ApiResult';
import { interpretResponse, parseApiEnvelope } from './interpretResponse';
import { sessionPort } from './ports';
import { prepareRequest } from './prepareRequest';
import type { Method, RequestOptions, RequiredByPath } from './RequestOptions';
import { isCancelled, sendRequest } from './transport';

/** `get('/spot/api/…', { query: { page }, read: readOrders })` */
export const get = <T>(path: string, options: RequestOptions<T>) => request('GET', path, options);

/** `post('/spot/api/…', { body: { orderId }, read: text })` */
export const post = <T, Path extends string>(
  path: Path,
  options: RequestOptions<T> & RequiredByPath<Path>,
) => request('POST', path, options);

const networkError = () => failure('-1', l10nTranslate('common_networkError'));

/** Without a message, as the caller has cancelled the request or the user has changed accounts. */
const cancelled = () => failure('-1', '');

const LONG_REQUEST_MS = 10_000;

async function request<T>(
  method: Method,
  path: string,
  options: RequestOptions<T>,
): Promise<ApiResult<T>> {
  const session = options.session ?? sessionPort().current();
  const signals = [options.signal, options.isChange ? undefined : session.ended];

  const outgoing = await prepareRequest(method, path, options, session).catch((error) => {
    log.error(`Preparing the request failed: ${path} ${describeError(error)}`);
    return null;
  });
  if (!outgoing) return networkError();
  const startedAt = performance.now();
  const response = await sendRequest(outgoing, signals);
  // Don't use `await` below: the account could change while the response is processed.
  if (isCancelled(signals)) return cancelled();

  const wasNeverSent = response === 'wasNeverSent';
  const envelope = !wasNeverSent && response && interpretResponse(response, session);
  const result = envelope
    ? parseApiEnvelope(envelope, options.read, path)
    : { ...networkError(), wasNeverSent };
  return performance.now() - startedAt < LONG_REQUEST_MS ? result : { ...result, tookLong: true };
}
