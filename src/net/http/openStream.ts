import { anything } from '@/lib/read';
import { l10nTranslate } from '@/texts';
import { RequestError } from './ApiResult';
import { interpretAnswer, parseApiEnvelope } from './interpretAnswer';
import { sessionPort } from './ports';
import { prepare } from './prepare';
import type { SendOptions } from './RequestOptions';
import { joined, openAnswer } from './transport';

/**
 * The answer to a POST piece by piece, while it comes: `for await (const piece of openStream(…))`.
 * Unlike all other requests it throws when it fails; a refusal is a `RequestError`.
 */
export async function* openStream(
  path: string,
  options: SendOptions,
): AsyncGenerator<string, void, undefined> {
  const session = options.session ?? sessionPort().current();
  const outgoing = await prepare('POST', path, options, session);
  const { status, type, pieces } = await openAnswer(outgoing, [options.signal, session.ended]);
  const isRefused = status !== 200 || type.startsWith('application/json');
  if (!isRefused) return yield* pieces;
  const envelope = interpretAnswer({ status, text: await joined(pieces) }, session);
  const { code, msg, isInDoubt } = parseApiEnvelope(envelope, anything, path);
  throw new RequestError(code, msg || l10nTranslate('common_networkError'), isInDoubt);
}
