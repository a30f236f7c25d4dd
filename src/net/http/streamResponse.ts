import { anything } from '@/lib/read';
import { l10nTranslate } from '@/texts';
import { RequestError } from './ApiResult';
import { interpretResponse, parseApiEnvelope } from './interpretResponse';
import { sessionPort } from './ports';
import { prepareRequest } from './prepareRequest';
import type { SendOptions } from './RequestOptions';
import { joinPieces, openResponse } from './transport';

/**
 * Sends a POST request and returns the response piece by piece, as it arrives. Unlike all other
 * requests, this one throws if it fails. If the exchange refuses, the error is a `RequestError`.
 *
 *   for await (const piece of streamResponse(…))
 */
export async function* streamResponse(
  path: string,
  options: SendOptions,
): AsyncGenerator<string, void, undefined> {
  const session = options.session ?? sessionPort().current();
  const outgoing = await prepareRequest('POST', path, options, session);
  const { status, contentType, pieces } = await openResponse(outgoing, [
    options.signal,
    session.ended,
  ]);
  const isRefused = status !== 200 || contentType.startsWith('application/json');
  if (!isRefused) return yield* pieces;
  const envelope = interpretResponse({ status, text: await joinPieces(pieces) }, session);
  const { code, msg, isInDoubt } = parseApiEnvelope(envelope, anything, path);
  throw new RequestError(code, msg || l10nTranslate('common_networkError'), isInDoubt);
}
