import {
  flag,
  isRecord,
  optional,
  orElse,
  parseJson,
  type Reader,
  record,
  text,
  textForm,
} from '@/lib/read';
import { errorText, log } from '@/platform/log';
import { l10nTranslate, l10nTranslateOr } from '@/texts';
import { type ApiResult, failure, isLost, responseIsSuccess } from './ApiResult';
import type { RequestSession } from './ports';
import { type Envelope, reactToCodes } from './reactToCodes';
import type { Answer } from './transport';

/** The error page of a server on the way is an answer too; a page with status 200 is none. */
function envelopeOf({ status, text }: Answer): Envelope | null {
  let body: unknown = null;
  try {
    body = parseJson(text);
  } catch {}
  if (isRecord(body)) return body;
  return status === 200 ? null : {};
}

/** The envelope, after everything that its codes ask for; null when it isn't the exchange's. */
export function interpretAnswer(answer: Answer, session: RequestSession): Envelope | null {
  const { status } = answer;
  const sent = envelopeOf(answer);
  const envelope = sent && reactToCodes(status, sent, session);
  if (!envelope || status === 200) return envelope;
  const code = String(status);
  // Only when the exchange itself says that it is closed, nobody has looked at what was asked.
  const isInDoubt = isLost({ code }) && (status !== 503 || sent.code === undefined);
  return { code, msg: l10nTranslate('common_networkError'), ...envelope, isInDoubt };
}

/** They decide nothing: a refusal without them is one all the same. */
const words = orElse(text, '');

const readHead = record({
  code: optional(textForm, ''),
  msg: words,
  /** Some paths have their reason here. */
  message: words,
  succ: optional(flag, false),
  isInDoubt: optional(flag, false),
});

/** A reason can be a key: the published texts know some that the app doesn't bring along. */
const inWords = (reason: string) =>
  l10nTranslateOr(
    reason,
    `services_${reason.replace(/[._]([a-z])/g, (_, letter: string) => letter.toUpperCase())}`,
  );

/** The reader knows what it stands for that nothing came: no list is an empty one, no record is none. */
const orNothing =
  <T>(read: Reader<T>): Reader<T | null> =>
  (value) =>
    value === undefined || value === null ? orElse<T | null>(read, null)(null) : read(value);

/** These say "0" even when they have done nothing: only together with the flag it is a success. */
const FLAGGED = [
  '/benefit/',
  '/futures/api/user/riskPreference/save',
  '/spot/api/agent/api/v1/agent/conversations',
];
const isFlagged = (path: string) => FLAGGED.some((beginning) => path.startsWith(beginning));
const NOT_DONE = '1';

/** Reads {"code", "msg", "succ", "data"}. What can't be read is a failed result and a log line. */
export function parseApiEnvelope<T>(body: unknown, read: Reader<T>, path: string): ApiResult<T> {
  try {
    const { isInDoubt, message, ...sent } = readHead(body);
    const head = { ...sent, msg: inWords(sent.msg || message) };
    if (isFlagged(path) && responseIsSuccess(head) && !(head.succ && head.code === '0')) {
      return failure(NOT_DONE, head.msg);
    }
    // A refusal may bring data of another shape: the exchange's reason counts all the same.
    const readData = responseIsSuccess(head) ? orNothing(read) : orElse(optional(read), null);
    const { data } = record({ data: readData })(body);
    return { ...head, data, ...(isInDoubt && { isInDoubt }) };
  } catch (error) {
    log.error(`answer not understood: ${path} ${errorText(error)}`);
    return failure('-1', l10nTranslate('common_dataParseError'));
  }
}
