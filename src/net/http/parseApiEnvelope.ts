import { flag, optional, orElse, type Reader, record, text, textForm } from '@/lib/read';
import { errorText, log } from '@/platform/log';
import { l10nTranslate } from '@/texts';
import { type ApiResult, failure, responseIsSuccess } from './ApiResult';

const readHead = record({
  code: optional(textForm, ''),
  msg: optional(text, ''),
  succ: optional(flag, false),
  isGatewayPage: optional(flag, false),
});

/** Reads {"code", "msg", "succ", "data"}. What can't be read is a failed result and a log line. */
export function parseApiEnvelope<T>(body: unknown, read: Reader<T>, path: string): ApiResult<T> {
  try {
    const { isGatewayPage, ...head } = readHead(body);
    // A refusal may bring data of another shape: the exchange's reason counts all the same.
    const readData = responseIsSuccess(head) ? optional(read) : orElse(optional(read), null);
    const { data } = record({ data: readData })(body);
    return { ...head, data, fromCache: false, ...(isGatewayPage && { isGatewayPage }) };
  } catch (error) {
    log.error(`answer not understood: ${path} ${errorText(error)}`);
    return failure('-1', l10nTranslate('common_dataParseError'));
  }
}
