import {
  flag,
  isRecord,
  optional,
  orElse,
  parseJson,
  type Reader,
  record,
  scalarText,
  text,
} from '@/lib/read';
import { describeError, log } from '@/platform/log';
import { l10nTranslate, l10nTranslateOr } from '@/texts';
import { type ApiResult, failure, isNetworkOrServerError, responseIsSuccess } from './ApiResult';
import { handleResponseCodes, type ResponseEnvelope } from './handleResponseCodes';
import type { RequestSession } from './ports';
import type { RawResponse } from './transport';

/**
 * The error page of a gateway counts as an empty envelope. A page with status 200 doesn't come from
 * the exchange, and returns null.
 */
function envelopeOf({ status, text }: RawResponse): ResponseEnvelope | null {
  let body: unknown = null;
  try {
    body = parseJson(text);
  } catch {}
  if (isRecord(body)) return body;
  return status === 200 ? null : {};
}

/**
 * Returns the envelope of a response, after handling the codes that concern the session. Null if
 * the response doesn't come from the exchange.
 */
export function interpretResponse(
  response: RawResponse,
  session: RequestSession,
): ResponseEnvelope | null {
  const { status } = response;
  const received = envelopeOf(response);
  const envelope = received && handleResponseCodes(status, received, session);
  if (!envelope || status === 200) return envelope;
  const code = String(status);
  // After a server error, the request may still have been carried out. Only a 503 with a code is
  // certain: the exchange itself reports that it is closed.
  const isInDoubt =
    isNetworkOrServerError({ code }) && (status !== 503 || received.code === undefined);
  return { code, msg: l10nTranslate('common_networkError'), ...envelope, isInDoubt };
}

/** A response with a missing or unreadable message is still valid. */
const readMessage = orElse(text, '');

const readHead = record({
  code: optional(scalarText, ''),
  msg: readMessage,
  /** Some paths send the reason in this field. */
  message: readMessage,
  succ: optional(flag, false),
  isInDoubt: optional(flag, false),
});

/**
 * The reason can be the key of a text. Some of these texts aren't part of the app, but are
 * downloaded later.
 */
const translateReason = (reason: string) =>
  l10nTranslateOr(
    reason,
    `services_${reason.replace(/[._]([a-z])/g, (_, letter: string) => letter.toUpperCase())}`,
  );

/**
 * Calls the reader even if there is no data, as it may have a default, such as an empty list.
 * Returns null if it has none.
 */
const orNullIfMissing =
  <T>(read: Reader<T>): Reader<T | null> =>
  (value) =>
    value === undefined || value === null ? orElse<T | null>(read, null)(null) : read(value);

/**
 * Requests to these paths return code "0" even if nothing was done. They were successful only if
 * `succ` is set too.
 */
const PATHS_WITH_SUCCESS_FLAG = [
  '/benefit/',
  '/futures/api/user/riskPreference/save',
  '/spot/api/agent/api/v1/agent/conversations',
];
const needsSuccessFlag = (path: string) =>
  PATHS_WITH_SUCCESS_FLAG.some((prefix) => path.startsWith(prefix));
const NOT_DONE = '1';

/**
 * Reads {"code", "msg", "succ", "data"}. If this fails, logs the error and returns a failed result.
 */
export function parseApiEnvelope<T>(body: unknown, read: Reader<T>, path: string): ApiResult<T> {
  try {
    const { isInDoubt, message, ...fields } = readHead(body);
    const head = { ...fields, msg: translateReason(fields.msg || message) };
    if (needsSuccessFlag(path) && responseIsSuccess(head) && !(head.succ && head.code === '0')) {
      return failure(NOT_DONE, head.msg);
    }
    // A refusal may contain other data than a success. The exchange's reason still counts.
    const readData = responseIsSuccess(head) ? orNullIfMissing(read) : orElse(optional(read), null);
    const { data } = record({ data: readData })(body);
    return { ...head, data, ...(isInDoubt && { isInDoubt }) };
  } catch (error) {
    log.error(`Reading the response failed: ${path} ${describeError(error)}`);
    return failure('-1', l10nTranslate('common_dataParseError'));
  }
}
