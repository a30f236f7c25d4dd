import { anything, type Reader } from '@/lib/read';
import { errorText, log } from '@/platform/log';
import { keepAnswer, keptAnswer } from '@/platform/storage';
import { l10nTranslate } from '@/texts';
import { type ApiResult, failure, responseIsSuccess } from './ApiResult';
import { interpretAnswer, parseApiEnvelope } from './interpretAnswer';
import { sessionPort } from './ports';
import { prepare } from './prepare';
import type { Method, RequestOptions, RequiredByPath } from './RequestOptions';
import { exchange, isCancelled, type Outgoing } from './transport';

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

async function request<T>(
  method: Method,
  path: string,
  options: RequestOptions<T>,
): Promise<ApiResult<T>> {
  const { read, keep } = options;
  const session = options.session ?? sessionPort().current();
  const outlives = keep === 'device' || options.outlivesSession === true;
  const signals = [options.signal, outlives ? undefined : session.ended];

  const outgoing = await prepare(method, path, options, session).catch((error) => {
    log.error(`not sent: ${path} ${errorText(error)}`);
    return null;
  });
  if (!outgoing) return networkError();
  const answer = await exchange(outgoing, signals);
  // From here on nothing waits: an answer that arrives in time can't be overtaken by the next account.
  if (isCancelled(signals)) return cancelled();

  const envelope = answer && interpretAnswer(answer, session);
  const result = envelope ? parseApiEnvelope(envelope, read, path) : networkError();
  if (!keep) return result;

  const key = answerKey(outgoing, keep === 'account' ? session.uid : null);
  if (!envelope || answer.status >= 300) return keptResult(key, read, path) ?? result;
  if (answer.status === 200 && GOOD_CODES.includes(envelope.code)) void keepAnswer(key, envelope);
  return result;
}

const GOOD_CODES: readonly unknown[] = [0, 200, '0', '200'];

/** The body belongs to the key: requests that differ only there have different answers. */
const answerKey = ({ method, address, body }: Outgoing, uid: string | null) =>
  `${method}_${address}_${body ?? ''}${uid ? `_u_${uid}` : ''}`;

function keptResult<T>(key: string, read: Reader<T>, path: string): ApiResult<T> | null {
  const envelope = keptAnswer(key, anything);
  const result = envelope ? parseApiEnvelope(envelope, read, path) : null;
  return result && responseIsSuccess(result) ? { ...result, fromCache: true } : null;
}
