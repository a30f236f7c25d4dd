import { errorText, log } from '@/platform/log';
import { l10nTranslate } from '@/texts';
import { type ApiResult, failure } from './ApiResult';
import { interpretAnswer, parseApiEnvelope } from './interpretAnswer';
import { sessionPort } from './ports';
import { prepare } from './prepare';
import type { Method, RequestOptions, RequiredByPath } from './RequestOptions';
import { fetchAnswer, isCancelled } from './transport';

/** `get('/spot/api/…', { query: { page }, read: readOrders })` */
export const get = <T>(path: string, options: RequestOptions<T>) => request('GET', path, options);

/** `post('/spot/api/…', { body: { orderId }, read: text })` */
export const post = <T, Path extends string>(
  path: Path,
  options: RequestOptions<T> & RequiredByPath<Path>,
) => request('POST', path, options);

const networkError = () => failure('-1', l10nTranslate('common_networkError'));

/** Whoever cancelled the request, or went on to another account, needs no message about it. */
const cancelled = () => failure('-1', '');

const LONG_MS = 10_000;

async function request<T>(
  method: Method,
  path: string,
  options: RequestOptions<T>,
): Promise<ApiResult<T>> {
  const session = options.session ?? sessionPort().current();
  const signals = [options.signal, options.isChange ? undefined : session.ended];

  const outgoing = await prepare(method, path, options, session).catch((error) => {
    log.error(`not sent: ${path} ${errorText(error)}`);
    return null;
  });
  if (!outgoing) return networkError();
  const since = performance.now();
  const answer = await fetchAnswer(outgoing, signals);
  // From here on nothing waits: an answer that arrives in time can't be overtaken by the next account.
  if (isCancelled(signals)) return cancelled();

  const neverLeft = answer === 'neverLeft';
  const envelope = !neverLeft && answer && interpretAnswer(answer, session);
  const result = envelope
    ? parseApiEnvelope(envelope, options.read, path)
    : { ...networkError(), neverLeft };
  return performance.now() - since < LONG_MS ? result : { ...result, tookLong: true };
}
