import { parseJson } from '@/lib/read';
import { l10nTranslate } from '@/texts';
import { type Envelope, isEnvelope, reactToCodes } from './reactToCodes';
import type { RequestSession } from './sessionPort';
import type { Answer } from './transport';

/** The error page of a server on the way is an answer too; a page with status 200 is none. */
function envelopeOf({ status, text }: Answer): Envelope | null {
  let body: unknown = null;
  try {
    body = parseJson(text);
  } catch {}
  if (isEnvelope(body)) return body;
  return status === 200 ? null : {};
}

/** The envelope, after everything that its codes ask for; null when it isn't the exchange's. */
export function interpretAnswer(answer: Answer, session: RequestSession): Envelope | null {
  const { status, statusText } = answer;
  const sent = envelopeOf(answer);
  const envelope = sent && reactToCodes(status, sent, session);
  if (!envelope || status === 200) return envelope;
  const reason = statusText || l10nTranslate('common_networkError');
  const isGatewayPage = sent.code === undefined;
  return { code: String(status), msg: reason, ...envelope, isGatewayPage };
}
