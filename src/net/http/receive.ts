import { parseJson } from '@/lib/read';
import { l10nTranslate } from '@/texts';
import { type Envelope, isEnvelope, reactToCodes } from './reactToCodes';
import type { RequestSession } from './sessionPort';
import { type Answer, exchange, type Outgoing, type Signals } from './transport';

export interface Received {
  readonly status: number;
  readonly envelope: Envelope;
  /** The envelope as it was sent. */
  readonly text: string;
}

/** The error page of a server on the way is an answer too; a page with status 200 is none. */
function envelopeOf({ status, text }: Answer): Envelope | null {
  let body: unknown = null;
  try {
    body = parseJson(text);
  } catch {}
  if (isEnvelope(body)) return body;
  return status === 200 ? null : {};
}

const withReason = (envelope: Envelope, { status, statusText }: Answer): Envelope =>
  status === 200
    ? envelope
    : {
        code: String(status),
        msg: statusText || l10nTranslate('common_networkError'),
        ...envelope,
      };

/** Sends the request and does what the answer's codes ask for. Null when the exchange can't be reached. */
export async function receive(
  outgoing: Outgoing,
  session: RequestSession,
  signals: Signals,
): Promise<Received | null> {
  const answer = await exchange(outgoing, signals);
  const envelope = answer && envelopeOf(answer);
  if (!envelope) return null;
  const { status, text } = answer;
  return { status, text, envelope: withReason(reactToCodes(status, envelope, session), answer) };
}
