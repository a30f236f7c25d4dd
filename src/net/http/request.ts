import type { Reader } from '@/lib/read';
import { l10nTranslate } from '@/texts';
import { type ApiResult, failure, responseIsSuccess } from './ApiResult';
import { answerKey, isWorthKeeping, keepAnswer, keptAnswer } from './keptAnswers';
import { parseApiEnvelope } from './parseApiEnvelope';
import { prepare } from './prepare';
import type { Method, RequestOptions, RequiredByPath } from './RequestOptions';
import { type Received, receive } from './receive';
import { sessionPort } from './sessionPort';
import { isCancelled } from './transport';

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
  const signals = [options.signal, keep === 'device' ? undefined : session.ended];

  const outgoing = await prepare(method, path, options, session).catch(() => null);
  if (!outgoing) return networkError();
  const received = await receive(outgoing, session, signals);
  if (isCancelled(signals)) return cancelled();

  const key = keep && answerKey(outgoing, keep === 'account' ? session.uid : null);
  if (key) {
    const kept = keepOrRecall(key, received, read, path);
    if (kept) return kept;
  }
  return received ? parseApiEnvelope(received.envelope, read, path) : networkError();
}

/** A good answer is kept; when the exchange fails, the one kept before takes its place. */
function keepOrRecall<T>(key: string, received: Received | null, read: Reader<T>, path: string) {
  if (received && received.status < 300) {
    if (isWorthKeeping(received.status, received.envelope.code)) keepAnswer(key, received.text);
    return null;
  }
  const body = keptAnswer(key);
  const result = body === null ? null : parseApiEnvelope(body, read, path);
  return result && responseIsSuccess(result) ? { ...result, fromCache: true } : null;
}
